import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import type { MacroEvent } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import type { Stroke } from '../../../store/macroStore/macroEvents.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import type { AddedKind } from '../../../wq/macroMenus.tsx'
import { OutsideAlerter } from '../../../wq/outsideAlerter.tsx'
import { useCapture } from '../../utils/useCapture.ts'
import { useDraft } from '../../utils/useDraft.ts'
import { nameOfKey } from '../keyPath/nameOfKey.ts'

const added: Record<AddedKind, MacroEvent> = {
  keyboard: { type: 'keyboard', action: 'down', value: 0 },
  delay: { type: 'delay', value: 1 },
  mouse_move: { type: 'mouse_move', dx: 1, dy: 1 },
}

/** The tile that the user is at. A new key's tile is only shown: it enters the list when the key is known. */
interface Active {
  position: number
  step: 'menu' | 'editing' | 'newKey'
}

/** The events of the macro being edited, one tile each. */
export const MacroList = observer(() => {
  const { macroStore } = useStore()
  const { currentRecMacroArr: events, currentSelectMacro, isFull, recordingState } = macroStore
  const recording = recordingState === 'recording'
  const [active, setActive] = useDraft<Active>(currentSelectMacro?.localId, recording)
  const [isAdding, setAdding] = useState(false)

  const tiles = active?.step === 'newKey' ? events.toSpliced(active.position, 0, added.keyboard) : events
  const edited = active && active.step !== 'menu' ? tiles[active.position] : undefined
  const closeMenu = () => active?.step === 'menu' && setActive(undefined)

  const insert = (kind: AddedKind, position: number) => {
    setAdding(false)
    if (kind === 'keyboard') setActive({ position, step: 'newKey' })
    else setActive(macroStore.addEvents([added[kind]], position) ? { position, step: 'editing' } : undefined)
  }
  const change = (position: number, event: MacroEvent) => {
    setActive(undefined)
    if (macroStore.changeEvent(position, event)) void macroStore.uiSaveMacro()
  }
  const taken = (release: Stroke) => {
    if (!active) return
    const { position, step } = active
    if (step === 'newKey') macroStore.addEvents([{ ...release, action: 'down' }, added.delay, release], position)
    else macroStore.changeEvent(position, { ...release, action: edited?.action })
    setActive(undefined)
  }
  useCapture(edited?.action && { taken, withButtons: true })

  return (
    <>
      <OutsideAlerter style={{ display: 'contents' }} clickOutsideHandle={() => setAdding(false)}>
        <wq.AddMacroContextMenu
          x={12}
          y={56}
          w="auto"
          h={28}
          zIndex={2}
          mode="Head"
          isOpen={isAdding && !recording}
          isDisabled={recording || isFull}
          changeSub={() => setAdding(!isAdding)}
          addHandle={(kind) => insert(kind, events.length)}
        />
      </OutsideAlerter>
      <wq.View x={12} y={96} w={542} h={346}>
        {tiles.length === 0 && !recording && <p className="empty">{res.text.点击开始录制并按键()}</p>}
        <OutsideAlerter clickOutsideHandle={closeMenu}>
          <wq.NormalList
            isScrollToBottom={recording || (edited !== undefined && active?.position === tiles.length - 1)}
            clickHandle={closeMenu}
            items={[
              <div key="events" className="macro-events">
                {tiles.map((item, position) => {
                  const step = position === active?.position ? active.step : undefined
                  return (
                    <wq.MacroButton
                      // biome-ignore lint/suspicious/noArrayIndexKey: an event is known by its position
                      key={position}
                      relative
                      w={42}
                      h={42}
                      item={item}
                      nameOfKey={nameOfKey}
                      isContextVisible={step === 'menu'}
                      isEditing={step === 'editing' || step === 'newKey'}
                      clickHandle={() => !recording && setActive(step ? undefined : { position, step: 'menu' })}
                      addHandle={(kind) => insert(kind, position + 1)}
                      editHandle={() => setActive({ position, step: 'editing' })}
                      changeHandle={(event) => change(position, event)}
                      deleteHandle={() => {
                        macroStore.delEvent(position)
                        setActive(undefined)
                      }}
                    />
                  )
                })}
              </div>,
            ]}
          />
        </OutsideAlerter>
      </wq.View>
    </>
  )
})
