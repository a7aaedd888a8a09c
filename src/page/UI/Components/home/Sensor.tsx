import { observer } from 'mobx-react-lite'
import type { MouseParam } from '../../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { DpiSlider } from './DpiSlider.tsx'

type Field = Exclude<keyof MouseParam, 'DPIStage'>

const sliders: [title: string, field: Field, max: number][] = [
  ['X Sensitivity', 'xSensitivity', 100],
  ['Y Sensitivity', 'ySensitivity', 100],
  ['Button Change', 'buttonChange', 255],
  ['wheel to button', 'wheelToButton', 255],
  ['button to wheel', 'buttonToWheel', 255],
]
const boxes: [title: string, field: Field][] = [
  ['lift cut off', 'liftCutOff'],
  ['AngleSnap', 'angelSnap'],
]

/** The sensor's own settings. */
export const Sensor = observer(() => {
  const { deviceStore } = useStore()
  const { currentDev, mouseParam } = deviceStore
  const set = (field: Field, value: number) => deviceStore.setMouseParam({ [field]: value })
  return (
    <section data-view="Sensor">
      <wq.View x={10} y={24} w={560} h={460}>
        <div className="sensor-rows">
          {sliders.map(([title, field, max]) => (
            <div key={field}>
              <wq.Text relative w={130} h="auto" type="SubTitle" text={title} />
              <DpiSlider
                label={title}
                value={mouseParam?.[field] ?? 0}
                min={1}
                max={max}
                setValueFinish={(value) => set(field, value)}
              />
              <span className="dpi-value">{mouseParam?.[field]}</span>
            </div>
          ))}
          {boxes.map(([title, field]) => (
            <wq.CheckBox
              key={field}
              relative
              h={20}
              text={title}
              checkState={!!mouseParam?.[field]}
              clickHandle={() => set(field, mouseParam?.[field] ? 0 : 1)}
            />
          ))}
        </div>
      </wq.View>
      <wq.View x={612} y={52} w={186} h={366}>
        {currentDev && <DevicePicture device={currentDev.deviceType} />}
      </wq.View>
    </section>
  )
})
