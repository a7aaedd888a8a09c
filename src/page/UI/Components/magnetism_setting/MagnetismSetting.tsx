/*
 * Joins the key picture, the tabs and the editor below them, and owns the choices they share: tab,
 * kind of dynamic key, selected key and whether all keys are meant. A click on the picture passes
 * through pick, which sets the selected key that both editors receive. In the travel tab keys can
 * be picked only in custom mode, while the dynamic tab has no such condition.
 */
import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import type { KeyLayoutEntry } from '../../../../catalogue/boards/drawing.ts'
import { res } from '../../../res/index.ts'
import { isKey } from '../../../store/deviceStore/keyAssignments.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { type DynamicKind, dynamicKinds, settingForAll } from '../../utils/magnetism.ts'
import { NavTitle } from '../../utils/NavTitle.tsx'
import { useDraft } from '../../utils/useDraft.ts'
import { spokenLegend } from '../keyPath/legend.ts'
import { addressOf } from '../keysetting/assignment.ts'
import { DynamicSetting } from './DynamicSetting.tsx'
import { KeyboardBlocksHall } from './KeyboardBlocksHall.tsx'
import type { SelectedKey } from './panel.ts'
import { StrokeSetting } from './StrokeSetting.tsx'
import { TravelEditor } from './TravelEditor.tsx'
import './magnetism.css'

/** The page of keyboards with magnetic switches: travels, and keys that answer to how far they are pressed. */
export const MagnetismSetting = observer(() => {
  const { deviceStore, toastStore } = useStore()
  const { currentProfile, devConfigList, isFnMode, keyMagnetismMode } = deviceStore
  const layer = devConfigList[currentProfile]
  const mode = keyMagnetismMode?.mode

  const [tab, setTab] = useState(0)
  const [kind, setKind] = useState<DynamicKind>('DKS')
  // The keyboard's mode is read anew after a reset.
  const [selected, setSelected] = useDraft<SelectedKey>(currentProfile, keyMagnetismMode)
  // Undefined until the user chooses. Unlike the selected key, this choice is also tied to the
  // tab.
  const [wantsAll, setWantsAll] = useDraft<boolean>(currentProfile, keyMagnetismMode, tab)
  const showsTravel = tab === 1
  // The comparison binds tighter than ??, so this reads: the user's choice, or else whether the
  // layer stores a setting for all keys. An explicit false therefore holds even when such a
  // setting exists.
  const isAll = wantsAll ?? settingForAll(layer) !== undefined

  // Runs again whenever Fn mode comes on, so it is switched off for as long as this page is shown.
  useEffect(() => {
    if (isFnMode) void deviceStore.setIsFnMode(false)
  }, [deviceStore, isFnMode])

  const pick = (entry: KeyLayoutEntry) => {
    const key = addressOf(entry)
    // Refused before any state changes, so the key selected earlier stays selected.
    if (layer?.value?.find(isKey(key))?.type === 'ConfigUnknown') {
      toastStore.setInfo(res.text.系统按键无法修改())
      return
    }
    // Must be false and not undefined, or a stored setting for all keys would take over again and
    // the click would not lead to the single key.
    setWantsAll(false)
    setSelected({ key, name: spokenLegend(entry.keyName) })
  }

  const subPages = Object.entries(dynamicKinds).map(([key, name]) => ({ key, title: res.text[name]() }))
  return (
    <section data-view="MagnetismSetting">
      <wq.View x={10} y={-34} w={871} h={288}>
        <KeyboardBlocksHall
          current={showsTravel && mode === 'custom' && isAll ? 'all' : selected?.key}
          showsTravel={showsTravel && mode === 'custom'}
          isDisabled={showsTravel && mode !== 'custom'}
          clickHandle={pick}
        />
      </wq.View>
      <wq.View x={0} y={258} h={34} zIndex={2}>
        <NavTitle
          pages={[{ title: res.text.动态键程(), subPages }, { title: res.text.行程设置() }]}
          pageIndex={tab}
          clickHandler={setTab}
          subPageClickHandler={(key) => setKind(key as DynamicKind)}
        />
      </wq.View>
      <wq.View x={0} y={300} h={214}>
        {showsTravel ? (
          <div className="stroke">
            <StrokeSetting />
            {mode && <TravelEditor {...{ mode, selected }} isAll={isAll || mode !== 'custom'} setAll={setWantsAll} />}
          </div>
        ) : (
          <DynamicSetting kind={kind} selected={selected} />
        )}
      </wq.View>
    </section>
  )
})
