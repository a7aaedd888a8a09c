import { observer } from 'mobx-react-lite'
import { type ReactNode, useEffect } from 'react'
import type { LightSetting } from '../../../../contract/profile.ts'
import { startInfo } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { DeviceStore } from '../../../store/deviceStore/deviceStore.ts'
import { useStore } from '../../../store/store.ts'
import { sleep } from '../../../unitys/timeFunc.ts'
import { wq } from '../../../wq/index.ts'
import { PopColorPicker } from './ColorPicker.tsx'
import { effectOf, firstSetting, type LightMenu } from './effects.ts'
import './light.css'

interface LightPanelProps {
  /** Names the choice of effects. */
  title?: string
  light: LightSetting | undefined
  menu: LightMenu
  setLight: (light: LightSetting) => void
  /** Stands in the place of the colour, for effects that are painted. */
  children?: ReactNode
}

interface FieldProps {
  label: string
  kind?: 'choice' | 'range'
  children: ReactNode
}

export const Field = ({ label, kind, children }: FieldProps) => (
  <div className={`light-field ${kind ?? ''}`}>
    <span>{label}</span>
    {children}
  </div>
)

const routes = ['wasapi', 'LT Native']

/** The effect of a light and what can be set of it. A change goes out as one whole setting. */
export const LightPanel = observer(({ title, light, menu, setLight, children }: LightPanelProps) => {
  const { deviceStore, screenStore, toastStore } = useStore()
  const { blockSetLight, isMusicNative, isScreenNative } = deviceStore
  const item = effectOf(menu, light)
  const isScreen = light?.type === 'LightScreenColor'

  useEffect(() => {
    if (light) deviceStore.setLightLocal(light)
  }, [deviceStore, light])
  useEffect(() => {
    if (isScreen) void screenStore.getScreenArr()
  }, [screenStore, isScreen])

  if (blockSetLight) return <p className="light-off">{res.text.键盘已关闭灯光请打开灯光后重新切换灯效()}</p>

  if (menu.isFormal) deviceStore.setFormalLightName()
  const { lightNameMap, optionNameMap } = DeviceStore
  const names = menu.types.map(({ type }) => lightNameMap[type] ?? type)
  const chooseEffect = (place: number) => {
    const chosen = menu.types[place]
    if (!chosen || chosen.type === light?.type) return
    setLight(deviceStore.getLightLocal(chosen.type) ?? firstSetting(chosen))
  }
  const change = (part: Partial<LightSetting>) => light && setLight({ ...light, ...part })
  const chooseScreen = async (place: number) => {
    toastStore.setState('bussy', 'screen')
    await sleep(2000)
    void screenStore.setScreenIndex(place)
    toastStore.setState('idle', 'screen')
  }

  const options = item?.options?.map((option) => optionNameMap[option] ?? option)
  const hasColour = menu.isRgb && item?.rgb && light?.rgb !== undefined
  const route =
    !startInfo().platform.startsWith('darwin') &&
    {
      LightMusicFollow2: { label: res.text.音频驱动(), native: isMusicNative, choose: deviceStore.setIsMusicNative },
      LightScreenColor: { label: res.text.光影驱动(), native: isScreenNative, choose: deviceStore.setIsScreenNative },
    }[light?.type ?? '']

  const combo = (label: string, modes: string[], shown: string, choose: (place: number) => void) => (
    <Field label={label} kind="choice">
      <wq.ComboBox relative w={170} h={30} label={label} modes={modes} selectedValue={shown} onChange={choose} />
    </Field>
  )
  const range = (field: 'speed' | 'value', label: string, ends: [string, string], min?: number, max?: number) =>
    min !== undefined &&
    light?.[field] !== undefined && (
      <Field label={label} kind="range">
        <wq.LightRange
          relative
          w="auto"
          h={27}
          label={label}
          min={min}
          max={max ?? 4}
          value={light[field]}
          leftDescription={ends[0]}
          rightDescription={ends[1]}
          setValue={(value) => change({ [field]: value })}
        />
      </Field>
    )

  return (
    <div className="light-panel">
      {combo(title ?? res.text.灯光模式(), names, names[menu.types.indexOf(item ?? { type: '' })] ?? '', chooseEffect)}
      {range('value', res.text.亮度(), [res.text.暗(), res.text.明()], item?.minValue, item?.maxValue)}
      {range('speed', res.text.速度(), [res.text.慢(), res.text.快()], item?.minSpeed, item?.maxSpeed)}
      {options &&
        combo(res.text.播放方式(), options, options[item?.options?.indexOf(light?.option ?? '') ?? -1] ?? '', (place) =>
          change({ option: item?.options?.[place] }),
        )}
      {isScreen &&
        combo(
          res.text.播放方式(),
          screenStore.screenArr,
          screenStore.screenArr[screenStore.screenIndex] ?? '',
          chooseScreen,
        )}
      {route && combo(route.label, routes, routes[route.native ? 1 : 0] ?? '', (place) => route.choose(place === 1))}
      {children}
      {!children && hasColour && (
        <Field label={res.text.当前使用颜色()}>
          <PopColorPicker
            label={res.text.当前使用颜色()}
            color={light.rgb ?? 0}
            setColor={(rgb) => change({ rgb, dazzle: false })}
          />
        </Field>
      )}
      {menu.isRgb && item?.dazzle && (
        <wq.DazzleColorCheckBox
          relative
          w={140}
          h={20}
          text={res.text.炫彩()}
          checkState={light?.dazzle ?? false}
          clickHandle={() => change({ dazzle: !light?.dazzle })}
        />
      )}
    </div>
  )
})
