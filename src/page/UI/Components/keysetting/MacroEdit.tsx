import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import type { MacroRecord } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import type { OpenFolders } from '../../../wq/treeView.tsx'

interface MacroEditProps {
  macro: MacroRecord | undefined
  setMacro: (macro: MacroRecord | undefined) => void
  /** A turn can't be held, so it takes no macro that plays while its key is. */
  isTurn?: boolean
}

/** Picks a macro of the library. */
export const MacroEdit = observer(({ macro, setMacro, isTurn }: MacroEditProps) => {
  const { macroStore, toastStore } = useStore()
  const [open, setOpen] = useState<OpenFolders>({})

  useEffect(() => {
    void macroStore.refreshMacroList()
  }, [macroStore])

  const choose = (localId: number, clicked: MacroRecord) => {
    if (isTurn && clicked.value.macroType === 'touch_repeat') toastStore.setErr(res.text.旋钮禁止设置按下播放方式的宏())
    else setMacro(localId === macro?.localId ? undefined : clicked)
  }

  return (
    <wq.TreeView
      y={26}
      h={180}
      options={macroStore.macroList}
      selectedOptions={open}
      onChange={setOpen}
      whenEmpty={res.text.还没有宏请先在宏页面录制()}
      checkBoxState={{ checkState: macro ? { [macro.localId ?? 0]: true } : {}, changeChecked: choose }}
    />
  )
})
