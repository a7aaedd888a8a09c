import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import type { TravelLimits } from '../../../../contract/device.ts'
import type { KeyMagnetismMode, MagnetismMode } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { askInPopUp } from '../../utils/askInPopUp.tsx'
import { HorizontalSlider } from '../../utils/HorizontalSlider.tsx'
import { VerticalSlider } from '../../utils/VerticalSlider.tsx'
import type { SelectedKey } from './MagnetismSetting.tsx'
import { settingOf, type Travel } from './travel.ts'
import { isDynamic } from './triggers.ts'

interface TravelEditorProps {
  mode: KeyMagnetismMode['mode']
  selected: SelectedKey | undefined
  /** The setting that holds for the key. */
  setting: MagnetismMode | undefined
  limits: Required<TravelLimits>
  stored: Travel
}

/** Outside of these a key fires by itself, or hardly at all. */
const SENSITIVE = 0.7
const DEEP = 3.5

const inMm = (value: number) => `${value}mm`

/** The travels of one key or of all. They reach the keyboard with Confirm. */
export const TravelEditor = observer(({ mode, selected, setting, limits, stored }: TravelEditorProps) => {
  const { deviceStore, isKeyStore, toastStore } = useStore()
  const { selectAllKey } = isKeyStore
  const [travel, setTravel] = useState(stored)
  const change = (to: Partial<Travel>) => setTravel({ ...travel, ...to })
  const isCustom = mode === 'custom'
  const isFixed = !isCustom || (!selectAllKey && isDynamic(setting))

  const inCustom = (act: () => void) => () => (isCustom ? act() : toastStore.setInfo(res.text.请先切换到自定义模式()))

  const write = () => {
    const key = selected && { original: selected.original, index: selected.index }
    if (!selectAllKey && !key) return
    const next = settingOf(travel, selectAllKey ? undefined : setting, selectAllKey || !key ? 'all' : key, limits)
    void deviceStore.setMagnetismMode(next, selected?.original ?? 0, selected?.index)
  }
  const confirm = () => {
    if (!isCustom) return
    if (!selected && !selectAllKey) {
      toastStore.setInfo(res.text.请先选择按键或全选())
      return
    }
    if (travel.press > SENSITIVE && travel.press < DEEP) {
      write()
      return
    }
    const warning =
      travel.press <= SENSITIVE
        ? res.text.当行程设置为高灵敏度时可能会受环境干扰导致按键误触建议关闭灯光使用()
        : res.text.当行程设置为最低灵敏度时请加大按压力度确保按键按到底()
    askInPopUp({ title: res.text.提示(), text: warning, act: write })
  }

  const target = selectAllKey ? res.text.所有按键() : (selected?.name ?? res.text.未选择按键())
  const range = { min: limits.min, max: limits.max, step: 0.1, sliderH: 100 }
  const valueMax = isCustom ? travel.deadZone : undefined
  const rapid = (label: string, field: 'firePress' | 'fireLift') => (
    <>
      <p>{label}</p>
      <HorizontalSlider
        label={label}
        min={2}
        max={25}
        step={1}
        value={mode === 'gaming' ? 5 : travel[field]}
        sliderW={130}
        disable={!isCustom}
        minTip="0.2mm"
        maxTip="2.5mm"
        showValue={(value) => inMm(value / 10)}
        setValue={(value) => change({ [field]: value })}
      />
    </>
  )
  return (
    <>
      <div className="stroke-travel">
        <h3>
          {res.text.设置按键触发键程()} <em>{target}</em>
        </h3>
        <div className="stroke-sliders">
          <figure>
            <figcaption>{res.text.按下()}</figcaption>
            <VerticalSlider
              {...range}
              label={res.text.按下()}
              value={travel.press}
              valueMax={valueMax}
              disable={isFixed}
              showValueBox="left"
              showValue={inMm}
              setValue={(press) => change({ press })}
            />
          </figure>
          <LiveTravel span={10 * (limits.max - limits.min)} />
          <figure title={res.text.按键抬起死区设定当按键按下之后并抬起至所设置的行程时按键抬起()}>
            <figcaption>{res.text.抬起()}</figcaption>
            <VerticalSlider
              {...range}
              label={res.text.抬起()}
              value={travel.lift}
              valueMax={valueMax}
              disable={isFixed || travel.fire}
              fillBelow
              showValueBox="right"
              showValue={inMm}
              setValue={(lift) => change({ lift })}
            />
          </figure>
        </div>
        <wq.Button
          relative
          w={140}
          h={30}
          mode={isCustom && (selected || selectAllKey) ? 'Sparker' : 'KeyTipDisable'}
          text={res.text.确定()}
          clickHandle={confirm}
        />
      </div>
      <div className="stroke-options">
        <div className="stroke-switch">
          {res.text.所有按键()}
          <wq.SwitchButton
            relative
            w={40}
            h={20}
            label={res.text.所有按键()}
            skey={selectAllKey}
            clickHandle={inCustom(() => isKeyStore.setSelectAllKey(!selectAllKey))}
          />
        </div>
        <div className="stroke-switch" title={res.text.RT开启时无法设置按键抬起的触发行程()}>
          {res.text.连续快速触发()}
          <wq.SwitchButton
            relative
            w={40}
            h={20}
            label={res.text.连续快速触发()}
            skey={travel.fire}
            clickHandle={inCustom(() => change({ fire: !travel.fire }))}
          />
        </div>
        {travel.fire && rapid(res.text.再次按下按键触发所需的行程(), 'firePress')}
        {travel.fire && rapid(res.text.松开按键重置所需的行程(), 'fireLift')}
        <p title={res.text.死区描述()}>{res.text.死区设定()}</p>
        <HorizontalSlider
          label={res.text.死区设定()}
          min={limits.deadzoneMin}
          max={limits.deadzoneMax}
          step={0.1}
          value={travel.deadZone}
          sliderW={130}
          disable={!isCustom}
          minTip={inMm(limits.deadzoneMin)}
          maxTip={inMm(limits.deadzoneMax)}
          showValue={inMm}
          setValue={(deadZone) => {
            // Neither travel can lie in the dead zone.
            change({ deadZone, press: Math.min(travel.press, deadZone), lift: Math.min(travel.lift, deadZone) })
          }}
        />
      </div>
    </>
  )
})

/** How far the key under the user's finger is pressed, while the keyboard reports it. */
const LiveTravel = observer(({ span }: { span: number }) => {
  const { keyMagnetismReport, magnetisProgress } = useStore().deviceStore
  const depth = keyMagnetismReport ? Math.min(1, magnetisProgress / span) : 0
  return (
    <div className="live-travel" style={{ backgroundImage: `url("${res.img.shaft_empty}")` }}>
      <span style={{ height: `${depth * 100}%` }} />
    </div>
  )
})
