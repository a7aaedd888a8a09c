import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { ConfigValue, MagnetismMode } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { keyAddresses, positionOf } from '../../../sdk/DriverIO/DeviceAPI/codec/keyMatrix.ts'
import { isKey } from '../../../store/deviceStore/keyAssignments.ts'
import { useStore } from '../../../store/store.ts'
import { getDevFnLayer, getDevLayer } from '../../../utils/getDevLayer.ts'
import { wq } from '../../../wq/index.ts'
import { Text } from '../../../wq/text.tsx'
import type { PageProps } from '../../pageProps.ts'
import { magnetismToName } from '../../utils/magnetism.ts'
import { DevicePicture } from '../keyPath/DevicePicture.tsx'
import { DISPLAY, FN, RIGHT_FN } from '../keyPath/fnKeys.ts'
import { configToName } from '../keysetting/assignment.ts'
import { isBasicFunction } from '../keysetting/functions.ts'
import { KeySetting } from '../keysetting/KeySetting.tsx'
import { SLOTS } from '../magnetism_setting/triggers.ts'
import { KeyboardBlocks, type KeyMark } from './KeyboardBlocks.tsx'
import { Sensitivity } from './Sensitivity.tsx'
import './home.css'

const numbered = (name: string, count: number) => Array.from({ length: count }, (_, n) => `${name}_${n + 1}`)

/** The keyboard's first page: its keys and what they do, its layers and its options. */
export const KeyboardHome = observer(({ openPage }: PageProps) => {
  const { deviceStore, lightPageStore, toastStore } = useStore()
  const { currentDev, currentConfig, currentProfile, devConfigList, fnIndex, isAuto, isFnMode } = deviceStore
  const [selected, setSelected] = useState<KeyLayoutEntry>()

  const device = currentDev?.deviceType
  const options = device?.otherSetting
  const step = options?.magnetism && !isFnMode ? SLOTS : 1
  const profiles = numbered(res.text.标准层(), getDevLayer(device?.id ?? 0) / step)
  const fnLayers = numbered(res.text.Fn层(), getDevFnLayer(device?.id ?? 0))

  if (!device) return null
  const deviceLayout = res.键鼠坐标.get(device.name)
  const isKnob = (hid: number) => deviceLayout.layout.some((entry) => entry.knob && entry.value === hid)
  const isBanned = (hid: number) => deviceLayout.layout.some((entry) => entry.ban && entry.value === hid)
  const assignments = currentConfig.value
  const assignmentOf = (hid: number, index?: number) => assignments.find(isKey({ original: hid, index }))

  const colourOf = (hid: number, type?: ConfigValue['type']): string => {
    const isSystemKey = isFnMode && (isKnob(hid) || type === 'ConfigUnknown')
    if (isSystemKey || hid === FN || hid === RIGHT_FN) return '#ff0000'
    return type === 'forbidden' ? '#ffff00' : '#4cd7c7'
  }
  const changed = (item: ConfigValue): KeyMark => ({
    hid: item.original,
    index: item.index,
    tip: configToName(item, isFnMode),
    mode: { color: colourOf(item.original, item.type), type: 'CustomLight' },
  })
  const dynamic = (setting: MagnetismMode): KeyMark => {
    const { original: hid = 0, index } = setting
    return { hid, index, tip: magnetismToName(setting), mode: { color: colourOf(hid), type: 'CustomLight' } }
  }
  const marks = (): KeyMark[] => {
    if (step === 1) return assignments.map(changed)
    const { value = [], magnetismModes = [] } = devConfigList[currentProfile] ?? {}
    const special = magnetismModes.filter(({ mode, option }) => mode === 'normal' && option !== 'normal')
    // A dynamic key is named for that, and not for the first of its functions.
    return [...special.map(dynamic), ...value.map(changed)]
  }

  /** The generic drawing of a maker line has keys that its keyboards lack. */
  const isThere = (hid: number, index?: number) =>
    positionOf(keyAddresses(currentDev.defaultMatrix), { original: hid, index }) !== undefined
  const isFixed = (hid: number, assignment: ConfigValue | undefined): boolean =>
    (isFnMode && (isKnob(hid) || assignment?.type === 'ConfigUnknown')) ||
    isBanned(hid) ||
    hid === FN ||
    hid === RIGHT_FN ||
    (assignment?.type === 'ConfigFunction' && !isBasicFunction(assignment.key))

  const open = (entry: KeyLayoutEntry) => {
    const { value: hid, index } = entry
    if (hid === DISPLAY) {
      lightPageStore.setImgIndex(0)
      openPage('画板模式')
    } else if (isFixed(hid, assignmentOf(hid, index)) || !isThere(hid, index)) {
      toastStore.setErr(res.text.系统按键无法修改())
    } else setSelected(entry)
  }

  return (
    <section data-view="KeyboardHome">
      <p className="home-legend">
        {res.text.带()}
        <span />
        {res.text.背景的按键表示该按键的默认功能已被更改()}
      </p>
      <div className="home-controls">
        {fnLayers.length > 0 && (
          <Switch text={res.text.Fn层()} on={isFnMode} toggle={() => deviceStore.setIsFnMode(!isFnMode)} />
        )}
        {options?.auto !== undefined && (
          <Switch text={res.text.自动识别系统()} on={isAuto} toggle={() => deviceStore.setAutoOsen(isAuto)} />
        )}
        {!isFnMode && profiles.length > 1 && (
          <wq.ComboBox
            relative
            w={132}
            h={28}
            label={res.text.标准层()}
            modes={profiles}
            selectedValue={profiles[currentProfile / step] ?? ''}
            onChange={(place) => deviceStore.setCurrentProfile(place * step)}
          />
        )}
        {isFnMode && fnLayers.length > 1 && (
          <wq.ComboBox
            relative
            w={132}
            h={28}
            label={res.text.Fn层()}
            modes={fnLayers}
            selectedValue={fnLayers[fnIndex] ?? ''}
            onChange={(place) => place !== fnIndex && deviceStore.setCurrentFnIndex(place)}
          />
        )}
        <Sensitivity />
      </div>
      <wq.View x={10} y={126} w={871} h={288}>
        <DevicePicture device={device} />
        <KeyboardBlocks deviceLayout={deviceLayout} changedValue={marks()} mode="Home" clickHandle={open} />
      </wq.View>
      {selected && <KeySetting entry={selected} title={selected.keyName} closeHandle={() => setSelected(undefined)} />}
    </section>
  )
})

const Switch = ({ text, on, toggle }: { text: string; on: boolean; toggle: () => void }) => (
  <div className="home-switch">
    <Text type="SubTitle" text={text} />
    <wq.SwitchButton relative w={40} h={20} label={text} skey={on} clickHandle={toggle} />
  </div>
)
