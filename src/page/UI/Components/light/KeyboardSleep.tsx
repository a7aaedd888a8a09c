import { observer } from 'mobx-react-lite'
import { isIn } from '../../../../catalogue/supportDev.ts'
import { res } from '../../../res/index.ts'
import type { SleepKeyTime } from '../../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { ChoiceField } from './Field.tsx'
import { type MinuteRange, minutesOf, secondsOf } from './sleepMinutes.ts'

interface TimeChoice extends MinuteRange {
  field: keyof SleepKeyTime
  label: string
}

/** After how long a wireless keyboard switches its light off, and itself. */
export const KeyboardSleep = observer(() => {
  const { deviceStore, otherStore } = useStore()
  const device = deviceStore.currentDev?.deviceType
  if (!device) return null
  const { sleep_24, sleep_bt } = device.otherSetting ?? {}
  // All four travel together: none can be set while the others are unknown.
  const times = otherStore.currentOther.sleep
  const unlimited = isIn('supportQV500Dev', device.id)

  const choices: TimeChoice[] = [
    ...(sleep_24
      ? [
          { field: 'time_24' as const, label: res.text.关闭背光24(), ...sleep_24, unlimited },
          { field: 'deepTime_24' as const, label: res.text.睡眠24(), min: sleep_24.min_deep, max: sleep_24.max_deep },
        ]
      : []),
    ...(sleep_bt
      ? [
          { field: 'time_bt' as const, label: res.text.蓝牙关闭背光(), ...sleep_bt, unlimited },
          { field: 'deepTime_bt' as const, label: res.text.蓝牙睡眠(), min: sleep_bt.min_deep, max: sleep_bt.max_deep },
        ]
      : []),
  ]
  return (
    <section data-view="KeyboardSleep">
      <div className="sleep-times">
        {choices.map(({ field, label, ...range }) => {
          const minutes = Array.from({ length: range.max - range.min + 1 }, (_, at) => range.min + at)
          const entries = minutes.map((minute) => `${minute}${res.text.分钟()}`)
          if (range.unlimited) entries.push(res.text.不限())
          return (
            <ChoiceField
              key={field}
              label={label}
              modes={entries}
              chosen={times ? minutesOf(times[field], range) : ''}
              isDisabled={!times}
              choose={(place) => times && deviceStore.setSleepTime({ ...times, [field]: secondsOf(place, range) })}
            />
          )
        })}
      </div>
      <wq.View x={10} y={170} w={871} h={288}>
        <DevicePicture device={device} />
      </wq.View>
    </section>
  )
})
