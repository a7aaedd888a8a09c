import { observer } from 'mobx-react-lite'
import { type MouseEvent, useEffect } from 'react'
import { type ConfigMacro, MAX_MACRO_DELAY } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { MacroList } from './MacroList.tsx'
import './macro.css'

const playModes = [
  ['repeat_times', '循环次数'],
  ['on_off', '使用指派按键切换开关播放'],
  ['touch_repeat', '按下时播放'],
] as const satisfies [ConfigMacro['macroType'], string][]

const ENDS_RECORDING = 'ends-recording'
const endsRecording = (target: EventTarget | null) =>
  target instanceof Element && !!target.closest(`.${ENDS_RECORDING}`)

/** How the macro plays, the recorder, and the events. */
export const MacroRecordArea = observer(() => {
  const { macroStore } = useStore()
  const { macroType, repeatTimes, recordTimes, isSetRecordTime, recordingState, currentSelectMacro } = macroStore
  const recording = recordingState === 'recording'

  /** How a macro plays belongs to it. Where it has no event yet, that is saved with the first. */
  const saveWhenIdle = () => {
    if (macroStore.recordingState === 'stop' && macroStore.currentRecMacroArr.length) void macroStore.uiSaveMacro()
  }
  const setMode = (mode: ConfigMacro['macroType']) => {
    if (macroStore.checkIsRec()) return
    macroStore.setMacroType(mode)
    saveWhenIdle()
  }
  const record = ({ detail }: MouseEvent) => {
    // Only a pointer's clicks are counted.
    if (recordingState === 'stop') macroStore.startHook(endsRecording, detail === 0)
    else macroStore.stopHook()
    saveWhenIdle()
  }
  const clear = () => {
    macroStore.setCurrentRecMacroArr([])
    if (currentSelectMacro) void macroStore.uiSaveMacro()
  }

  useEffect(() => macroStore.stopHook, [macroStore])

  return (
    <>
      <div className="macro-modes">
        {playModes.map(([mode, text]) => (
          <span key={mode}>
            <wq.RadioButton
              relative
              w="auto"
              h={16}
              text={res.text[text]()}
              name="宏播放形式"
              isChecked={macroType === mode}
              clickHandle={() => setMode(mode)}
            />
            {mode === 'repeat_times' && (
              <wq.SpinBox
                relative
                w={76}
                h={22}
                label={res.text.循环次数()}
                min={1}
                max={MAX_MACRO_DELAY}
                step={1}
                value={repeatTimes}
                setValue={macroStore.setRepeatTimes}
                changeFinished={(count) => {
                  macroStore.setRepeatTimes(count)
                  saveWhenIdle()
                }}
              />
            )}
          </span>
        ))}
      </div>
      <wq.View y={44} h={454} form="Border" wqStyle={{ boxSizing: 'border-box' }}>
        <wq.FlexViewOver h={48} form="MacroBackground" alignItems="center" className="macro-tools">
          <wq.Button
            relative
            w="auto"
            h={30}
            mode={recording ? 'MacroDelete' : 'Sparker'}
            text={recording ? res.text.结束录制() : res.text.开始录制()}
            clickHandle={record}
            classname={ENDS_RECORDING}
          />
          <wq.Button
            relative
            w="auto"
            h={30}
            mode="BorderBackground"
            text={res.text.清空()}
            isDisabled={recording}
            clickHandle={clear}
          />
          <wq.View relative w="auto" h={20} wqStyle={{ minWidth: 70 }}>
            <wq.CheckBox
              y={2}
              text={res.text.固定()}
              checkState={isSetRecordTime}
              clickHandle={() => macroStore.setIsSetRecordTime(!isSetRecordTime)}
            />
          </wq.View>
          <wq.SpinBox
            relative
            w={76}
            h={22}
            label={`${res.text.固定()} ms`}
            min={1}
            max={MAX_MACRO_DELAY}
            step={1}
            value={recordTimes}
            setValue={macroStore.setRecordTimes}
            changeFinished={macroStore.setRecordTimes}
          />
          <span>ms</span>
          <wq.Button
            relative
            w="auto"
            h={30}
            wqStyle={{ marginLeft: 'auto' }}
            mode="Border"
            text={res.text.保存()}
            clickHandle={() => macroStore.uiSaveMacro()}
            classname={ENDS_RECORDING}
          />
        </wq.FlexViewOver>
        <MacroList />
      </wq.View>
    </>
  )
})
