import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import { MouseKey } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { isKey } from '../../../store/deviceStore/keyAssignments.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { configToName } from '../keysetting/assignment.ts'
import { mouseButtonName } from '../keysetting/functions.ts'
import { KeySetting } from '../keysetting/KeySetting.tsx'
import { CPIBox } from './CPIBox.tsx'
import { Sensitivity } from './Sensitivity.tsx'

const LEVELS = 8
const RATES = [125, 250, 500, 1000]
const noLevels = Array.from({ length: LEVELS }, () => 0)
const noRange = { min: 0, max: 0 }

/** The side buttons go by their numbers: "forward" and "back" are functions, which any button can have. */
const isSide = ({ value }: KeyLayoutEntry) => value === MouseKey.Forward || value === MouseKey.Back
const buttonName = (entry: KeyLayoutEntry) =>
  `${entry.mark} ${isSide(entry) ? '' : mouseButtonName(entry.value)}`.trim()

/** The mouse's first page: its DPI levels, report rate and buttons. */
export const MouseHome = observer(() => {
  const { deviceStore } = useStore()
  const { currentDev, currentConfig } = deviceStore
  const [selected, setSelected] = useState<KeyLayoutEntry>()

  const device = currentDev?.deviceType
  if (!device) return null
  const { min, max } = device.layout?.dpi ?? noRange
  const middle = min + (max - min) / 2
  const levels = () => ({
    dpi: deviceStore.currentConfig.dpi ?? noLevels,
    colours: deviceStore.dpiColorArr.length ? deviceStore.dpiColorArr : noLevels,
  })
  const { dpi, colours } = levels()
  /** All levels are written together, so the others must be those of the mouse. */
  const edit = async (change: (held: ReturnType<typeof levels>) => unknown) => {
    const { areLevelsRead } = deviceStore.state
    // Levels that are read only now were not on show: the press was on none of them.
    if ((await deviceStore.untilSure()) && deviceStore.state.areLevelsRead === areLevelsRead) await change(levels())
  }

  const sorted = (direction: 1 | -1) =>
    void edit((held) => deviceStore.setDpi(held.dpi.toSorted((a, b) => direction * (a - b))))
  const assignmentOf = ({ value, index }: KeyLayoutEntry) => currentConfig.value.find(isKey({ original: value, index }))

  const orders: [string, () => void][] = [
    [res.text.重置(), () => void deviceStore.setDpi(noLevels.map(() => middle))],
    [`${res.text.正序()} ↓`, () => sorted(1)],
    [`${res.text.倒序()} ↑`, () => sorted(-1)],
  ]
  return (
    <section data-view="MouseHome">
      {dpi.map((value, place) => (
        <wq.View
          // biome-ignore lint/suspicious/noArrayIndexKey: a level is known by its number
          key={place}
          x={10}
          y={16 + place * 32}
          w={480}
          h={32}
        >
          <CPIBox
            {...{ min, max, value }}
            index={place}
            color={colours[place] ?? 0}
            setValue={(level) =>
              level !== value &&
              // One that was switched on elsewhere, while it stood there as off, stays as it is.
              edit((held) => (value || !held.dpi[place]) && deviceStore.setDpi(held.dpi.with(place, level)))
            }
            setColor={(colour) => edit((held) => deviceStore.setDpiColor(held.colours.with(place, colour)))}
            clickHandle={() => edit(() => deviceStore.moveDpiToFront(place))}
          />
        </wq.View>
      ))}
      <wq.FlexView x={10} y={290} w={480} h={32} className="mouse-row">
        {orders.map(([text, press]) => (
          <wq.Button key={text} relative w="auto" h={30} mode="BorderBackground" text={text} clickHandle={press} />
        ))}
      </wq.FlexView>
      <wq.Text x={10} y={350} w={300} h={20} type="SubTitle" text={res.text.报告率()} />
      <wq.FlexView x={10} y={380} w={480} h={24} role="group" aria-label={res.text.报告率()}>
        {RATES.map((rate) => (
          <wq.CheckBox
            key={rate}
            relative
            w={100}
            h={20}
            text={`${rate}Hz`}
            checkState={rate === currentConfig.reportRate}
            clickHandle={() => deviceStore.setReportRate(rate)}
          />
        ))}
      </wq.FlexView>
      <wq.View x={10} y={430} w={480} h={30}>
        <Sensitivity />
      </wq.View>
      <wq.View x={612} y={52} w={186} h={366}>
        <DevicePicture device={device} />
      </wq.View>
      {res.键鼠坐标.get('common_mouse').layout.map((entry) => {
        const assignment = assignmentOf(entry)
        return (
          <wq.Button
            key={entry.mark}
            x={entry.x}
            y={entry.y}
            w={entry.w}
            h={entry.h}
            mode="鼠标按键"
            text={entry.mark}
            label={buttonName(entry) + (assignment ? `: ${configToName(assignment, false)}` : '')}
            isHighlight={assignment !== undefined}
            clickHandle={() => setSelected(entry)}
          />
        )
      })}
      {selected && (
        <KeySetting entry={selected} title={buttonName(selected)} closeHandle={() => setSelected(undefined)} />
      )}
    </section>
  )
})
