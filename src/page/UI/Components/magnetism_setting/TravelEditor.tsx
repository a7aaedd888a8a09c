/*
 * Edits how far a key must travel to count as pressed or released, its dead zone and its rapid
 * trigger. The stored setting is turned into a Travel by travelOf, changes gather in a draft laid
 * over it, and confirm turns the result back with settingOf and writes it. The mode decides what
 * can be changed: outside custom the sliders are locked and the switches answer with a hint.
 */
import { observer } from 'mobx-react-lite'
import type { TravelLimits } from '../../../../contract/device.ts'
import type { KeyMagnetismMode } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { HorizontalSlider } from '../../utils/HorizontalSlider.tsx'
import { getMagnetismMode, settingForAll } from '../../utils/magnetism.ts'
import { useDraft } from '../../utils/useDraft.ts'
import { useQuestion } from '../../utils/useQuestion.ts'
import { VerticalSlider } from '../../utils/VerticalSlider.tsx'
import { DeadZoneSliders } from './DeadZoneSliders.tsx'
import type { SelectedKey } from './panel.ts'
import { settingOf, type Travel, travelLimits, travelOf, withDeadZone } from './travel.ts'

interface TravelEditorProps {
  mode: KeyMagnetismMode['mode']
  selected: SelectedKey | undefined
  /** The travels are those of all keys. */
  isAll: boolean
  setAll: (isAll: boolean) => void
}

/** Outside of these a key fires by itself, or hardly at all. */
const SENSITIVE = 0.7
/**
 * Both limits belong to the warned ranges: a press at exactly 0.7 or 3.5 mm asks first, one at 2
 * mm is written at once.
 */
const DEEP = 3.5

/** The travels of rapid trigger, in 0.1 mm. */
const SHORTEST = 2
/**
 * The sliders mirror their values around SHORTEST + LONGEST, which is 27. A stored 4 sits at 23
 * and is shown as (27 - 23) / 10 = 0.4mm; moving to 25 stores 2. In gaming mode the position is
 * fixed at 22, or 0.5mm.
 */
const LONGEST = 25

const inMm = (value: number) => `${value}mm`

/** The travels of one key or of all. They reach the keyboard with Confirm. */
export const TravelEditor = observer(({ mode, selected, isAll, setAll }: TravelEditorProps) => {
  const { deviceStore, toastStore } = useStore()
  const { currentDev, currentProfile, devConfigList } = deviceStore
  const layer = devConfigList[currentProfile]
  const limits = travelLimits(currentDev?.deviceType.otherSetting)
  const ofKey = selected && getMagnetismMode(layer, selected.key)
  // Each scope falls back to the other, so a key without a setting shows what is stored for all
  // keys, and the view of all keys starts from the selected key if nothing is stored for all.
  const setting = isAll ? (settingForAll(layer) ?? ofKey) : (ofKey ?? settingForAll(layer))

  const [draft, setTravel] = useDraft<Travel>(mode, selected, layer?.magnetismModes)
  const ask = useQuestion(mode, selected, currentProfile)
  const isCustom = mode === 'custom'
  // No setting at all counts as ordinary too, since undefined differs from 'normal'.
  const isOrdinary = setting?.mode !== 'normal' || setting.option === 'normal'
  // In custom mode only a single key with functions of its own, such as dks, is fixed; with all
  // keys chosen the sliders are free.
  const isFixed = !isCustom || !(isAll || isOrdinary)
  const stored = travelOf(mode, setting, limits)
  const { press, lift, deadZone } = stored
  // While the travels are fixed, the stored press, lift and dead zone override the draft, but
  // rapid trigger still comes from it. Spreading false adds nothing, so otherwise the draft stands
  // whole.
  const travel = { ...(draft ?? stored), ...(isFixed && { press, lift, deadZone }) }
  // The draft is a complete Travel, so a change to one field keeps the others as shown.
  const change = (to: Partial<Travel>) => setTravel({ ...travel, ...to })

  // The switches stay clickable in the ready modes, so that a click can tell the user to change to
  // custom first.
  const inCustom = (act: () => void) => () => (isCustom ? act() : toastStore.setInfo(res.text.请先切换到自定义模式()))

  // Undefined when neither all keys nor a single one is chosen; confirm then shows a hint and
  // writes nothing.
  const target = isAll ? 'all' : selected?.key
  const confirm = () => {
    if (!target) {
      toastStore.setInfo(res.text.请先选择按键或全选())
      return
    }
    // For all keys no earlier setting is passed on, so the functions of the selected key can't
    // slip into the setting for all. For one key it is passed, and a dynamic key keeps its
    // functions.
    const next = settingOf(travel, isAll ? undefined : setting, target, limits)
    const write = async () => {
      // The setting for all keys carries -1 as original, which ?? lets through; only a missing
      // original becomes 0.
      await deviceStore.setMagnetismMode(next, next.original ?? 0, next.index)
      // Dropping the draft only after the write lets the editor show the stored values again. If
      // the write throws, the draft stays.
      setTravel(undefined)
    }
    if (travel.press > SENSITIVE && travel.press < DEEP) {
      void write()
      return
    }
    const warning =
      travel.press <= SENSITIVE
        ? res.text.当行程设置为高灵敏度时可能会受环境干扰导致按键误触建议关闭灯光使用()
        : res.text.当行程设置为最低灵敏度时请加大按压力度确保按键按到底()
    ask({ title: res.text.提示(), text: warning, act: write })
  }

  // The dialog's sliders close over the travel as it was on opening, so each move is worked out
  // from that and not from the last move. With a press at 2 mm, a dead zone from 1.5 pulls it to
  // 1.5, and moving back to 3 returns it to 2.
  const editDeadZone = () =>
    ask({
      title: res.text.按键底部死区设定(),
      text: res.text.死区描述(),
      children: (
        <DeadZoneSliders
          limits={limits}
          start={travel.deadZone}
          setDeadZone={(deadZone) => setTravel(withDeadZone(travel, deadZone))}
        />
      ),
      // Nothing is left to do on agreement, because the sliders have already put each move into
      // the draft.
      act: () => {},
      cancel: () => setTravel(travel),
    })

  const oneKey = selected ? `${res.text.按键()} ${selected.name} ${res.text.已选中()}` : res.text.未选择按键()
  const liftIsLocked = res.text.RT开启时无法设置按键抬起的触发行程()
  const range = { min: limits.min, max: limits.max, step: 0.1, sliderH: 100 }
  // In custom mode neither press nor lift may lie beyond the start of the dead zone; the ready
  // modes pass no such bound.
  const valueMax = isCustom ? travel.deadZone : undefined
  /** The shorter the travel, the further to the right. */
  const rapid = (label: string, field: 'firePress' | 'fireLift') => (
    <>
      <p>{label}</p>
      <HorizontalSlider
        label={label}
        min={SHORTEST}
        max={LONGEST}
        step={1}
        value={SHORTEST + LONGEST - (mode === 'gaming' ? 5 : travel[field])}
        sliderW={210}
        isDisabled={!isCustom}
        minTip={inMm(LONGEST / 10)}
        maxTip={inMm(SHORTEST / 10)}
        showValue={(value) => inMm((SHORTEST + LONGEST - value) / 10)}
        setValue={(value) => change({ [field]: SHORTEST + LONGEST - value })}
      />
    </>
  )
  return (
    <>
      <div className="stroke-travel">
        <h2>
          {res.text.设置按键触发键程()} <em>{isAll ? res.text.所有按键() : oneKey}</em>
        </h2>
        <div className="stroke-sliders">
          <figure>
            <figcaption>{res.text.按下()}</figcaption>
            <VerticalSlider
              {...range}
              label={res.text.按下()}
              value={travel.press}
              valueMax={valueMax}
              isDisabled={isFixed}
              showValueBox="left"
              showValue={inMm}
              setValue={(press) => change({ press })}
            />
          </figure>
          <LiveTravel travel={travel} limits={limits} />
          <figure>
            <figcaption>
              {res.text.抬起()}
              <wq.HelpBox
                x="calc(100% + 4px)"
                y={-3}
                w={21}
                h={21}
                title={res.text.按键抬起死区设定当按键按下之后并抬起至所设置的行程时按键抬起()}
                titleX={150}
                titleW={240}
              />
            </figcaption>
            <VerticalSlider
              {...range}
              label={res.text.抬起()}
              value={travel.lift}
              valueMax={valueMax}
              isDisabled={isFixed || travel.fire}
              fillBelow
              showValueBox="right"
              showValue={inMm}
              setValue={(lift) => change({ lift })}
            />
          </figure>
        </div>
        <div className="stroke-actions">
          <wq.Button
            relative
            w={140}
            h={30}
            mode={isFixed ? 'KeyTipDisable' : 'KeyTip'}
            text={res.text.死区设定()}
            isDisabled={isFixed}
            clickHandle={editDeadZone}
          />
          <wq.Button
            relative
            w={140}
            h={30}
            mode={isCustom && target ? 'Sparker' : 'KeyTipDisable'}
            text={res.text.确定()}
            isDisabled={!isCustom}
            clickHandle={confirm}
          />
        </div>
      </div>
      <div className="stroke-options">
        <div className="stroke-switch">
          {res.text.所有按键()}
          <wq.SwitchButton
            relative
            w={40}
            h={20}
            label={res.text.所有按键()}
            skey={isAll}
            clickHandle={inCustom(() => setAll(!isAll))}
          />
        </div>
        <div className="stroke-switch">
          {res.text.连续快速触发()}
          <wq.HelpBox relative w={21} h={21} marginRight="auto" title={liftIsLocked} titleX={-130} titleW={220} />
          <wq.SwitchButton
            relative
            w={40}
            h={20}
            label={res.text.连续快速触发()}
            skey={travel.fire}
            clickHandle={inCustom(() => change({ fire: !travel.fire }))}
          />
        </div>
        {isCustom && travel.fire && <p className="stroke-hint">{liftIsLocked}</p>}
        {travel.fire && rapid(res.text.再次按下按键触发所需的行程(), 'firePress')}
        {travel.fire && rapid(res.text.松开按键重置所需的行程(), 'fireLift')}
      </div>
    </>
  )
})

interface LiveTravelProps {
  travel: Travel
  limits: Required<TravelLimits>
}

/** Where a key counts as pressed and as released, and how far it is pressed while the keyboard reports that. */
const LiveTravel = observer(({ travel, limits: { min, max } }: LiveTravelProps) => {
  // Read here and not in TravelEditor, so that a change of progress during the test redraws only
  // this part.
  const { keyMagnetismReport, magnetismProgress } = useStore().deviceStore
  // Gives a share of the whole range, held between 0 and 100%. With limits of 0.5 and 4.5, a press
  // at 2.5 gives (2.5 - 0.5) / 4 = 50%. The marks subtract min first, the reported depth does not.
  const percent = (mm: number) => `${Math.min(1, Math.max(0, mm / (max - min))) * 100}%`
  return (
    <div className="live-travel" style={{ backgroundImage: `url("${res.img.shaft_empty}")` }}>
      <div>
        <span className="depth" style={{ height: percent(keyMagnetismReport ? magnetismProgress / 10 : 0) }} />
        <span className="lift" style={{ top: percent(travel.lift - min) }} />
        <span className="press" style={{ top: percent(travel.press - min) }} />
      </div>
    </div>
  )
})
