import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import type { KeyAddress, MagnetismMode } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { NavTitle } from '../../utils/NavTitle.tsx'
import { DynamicSetting } from './DynamicSetting.tsx'
import { KeyboardBlocksHall } from './KeyboardBlocksHall.tsx'
import { StrokeSetting } from './StrokeSetting.tsx'
import { type DynamicKind, ownSetting, resetSlots, slotsOf, type TriggerSlot, writtenSlots } from './triggers.ts'
import './magnetism.css'

export interface SelectedKey {
  key: KeyAddress
  name: string
}

/** What the user makes of the selected key before it is confirmed. */
export interface KeyEdit {
  slots: TriggerSlot[]
  setting: MagnetismMode | undefined
}

const BUSY = 'setOldMagnetismMode'

/** The page of keyboards with magnetic switches: travels, and keys that answer to how far they are pressed. */
export const MagnetismSetting = observer(() => {
  const { deviceStore, isKeyStore, toastStore } = useStore()
  const { currentProfile, devConfigList, isFnMode, keyMagnetismMode, resetFlag } = deviceStore
  const [tab, setTab] = useState(0)
  const [kind, setKind] = useState<DynamicKind>('DKS')
  const [selected, setSelected] = useState<SelectedKey>()
  const [edit, setEdit] = useState<KeyEdit>()

  const load = (key: KeyAddress) => {
    const layers = deviceStore.devConfigList
    setEdit({ slots: slotsOf(layers, currentProfile, key), setting: ownSetting(layers[currentProfile], key) })
  }

  useEffect(() => {
    if (isFnMode) void deviceStore.setIsFnMode(false)
  }, [deviceStore, isFnMode])
  // biome-ignore lint/correctness/useExhaustiveDependencies: another profile, another mode or a reset: another keyboard
  useEffect(() => {
    setSelected(undefined)
    deviceStore.resetFlag = false
  }, [currentProfile, keyMagnetismMode, resetFlag])

  const pick = ({ value, index, keyName, knob, btn }: KeyLayoutEntry) => {
    isKeyStore.setSelectAllKey(false)
    isKeyStore.setIsKnobKey(knob === true && btn !== true)
    const key = index === undefined ? { original: value } : { original: value, index }
    const [first] = slotsOf(devConfigList, currentProfile, key)
    if (first?.config?.type === 'ConfigUnknown') {
      toastStore.setInfo(res.text.系统按键无法修改())
      return
    }
    setSelected({ key, name: keyName })
    load(key)
  }

  /** The four functions first, then the setting that gives them their meaning. */
  const write = async (key: KeyAddress, { slots, setting }: KeyEdit) => {
    toastStore.setState('bussy', BUSY)
    try {
      await deviceStore.stopLight()
      for (const [slot, config] of writtenSlots(slots, setting?.option).entries()) {
        if (config) await deviceStore.setKeyConfigSimple(config, currentProfile + slot, false)
      }
      await deviceStore.setMagnetismMode(setting, key.original, key.index)
      await deviceStore.startLight()
    } finally {
      toastStore.setState('idle', BUSY)
    }
    load(key)
  }

  const pages = [
    {
      title: res.text.动态键程(),
      subPages: [
        { key: 'DKS', title: res.text.动态键程() },
        { key: 'MT', title: res.text.按住单击() },
        { key: 'TGL', title: res.text.切换开关() },
      ],
    },
    { title: res.text.行程设置() },
  ]
  return (
    <section data-view="MagnetismSetting">
      <wq.View x={10} y={-34} w={871} h={288}>
        <KeyboardBlocksHall
          currentKey={selected?.key}
          showsTravel={tab === 1}
          disable={tab === 1 && keyMagnetismMode?.mode !== 'custom'}
          clickHandle={pick}
        />
      </wq.View>
      <wq.View x={0} y={258} h={34} zIndex={2}>
        <NavTitle
          pages={pages}
          pageIndex={tab}
          clickHandler={setTab}
          subPageClickHandler={(key) => setKind(key as DynamicKind)}
        />
      </wq.View>
      <wq.View x={0} y={300} h={214}>
        {tab === 0 ? (
          <DynamicSetting
            kind={kind}
            selected={selected}
            edit={selected && edit}
            setEdit={setEdit}
            confirm={() => {
              if (selected && edit) void write(selected.key, edit)
            }}
            reset={() => {
              if (selected) void write(selected.key, { slots: resetSlots(selected.key), setting: undefined })
            }}
          />
        ) : (
          <StrokeSetting selected={selected} />
        )}
      </wq.View>
    </section>
  )
})
