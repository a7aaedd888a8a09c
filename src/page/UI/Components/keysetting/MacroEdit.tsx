import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import type { MacroRecord } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import type { OpenFolders } from '../../../wq/treeView.tsx'

interface MacroEditProps {
  setMacro: (macro: MacroRecord | undefined) => void
  forBidden: boolean
}

/** Picks a macro of the library. */
export const MacroEdit = observer(({ setMacro, forBidden }: MacroEditProps) => {
  const { isKeyStore, macroStore, toastStore } = useStore()
  const [open, setOpen] = useState<OpenFolders>({})
  const [ticked, setTicked] = useState<number>()

  const choose = (localId: number, macro: MacroRecord) => {
    if (isKeyStore.isKnobKey && macro.value.macroType === 'touch_repeat') {
      toastStore.setErr(res.text.旋钮禁止设置按下播放方式的宏())
      return
    }
    const untick = ticked === localId && !forBidden
    setTicked(untick ? undefined : localId)
    setMacro(untick ? undefined : macro)
  }

  return (
    <wq.TreeView
      y={26}
      h={180}
      options={macroStore.macroList}
      selectedOptions={open}
      onChange={setOpen}
      whenEmpty={res.text.还没有宏请先在宏页面录制()}
      checkBoxState={{ checkState: forBidden || ticked === undefined ? {} : { [ticked]: true }, changeChecked: choose }}
    />
  )
})
