import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import type { MacroRecord } from '../../../../contract/profile.ts'
import type { StateSet } from '../../../res/img.ts'
import { res } from '../../../res/index.ts'
import type { MacroFolder } from '../../../sdk/DBService/macros.ts'
import { renamedId } from '../../../store/macroStore/macroStore.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import type { OpenFolders } from '../../../wq/treeView.tsx'
import { hasService } from '../../hasService.ts'
import { Share } from '../configuration/Share.tsx'
import { showShared } from '../scheme/showShared.ts'

const noRename = { id: '', name: '' }

/** The library's folders and macros, with what can be done to them. */
export const MacroLibrary = observer(() => {
  const { macroStore, shareStore } = useStore()
  const { macroList, currentSelectMacro } = macroStore
  const [open, setOpen] = useState<OpenFolders>({})
  const [renameState, setRenameState] = useState(noRename)
  const [shared, setShared] = useState<MacroRecord>()

  useEffect(() => {
    void macroStore.refreshMacroList()
  }, [macroStore])

  const newMacro = () => {
    if (macroStore.checkIsRec()) return
    macroStore.setMacroType('touch_repeat')
    macroStore.setCurrentRecMacroArr([])
    macroStore.setRepeatTimes(1)
    void macroStore.newMacro(macroList)
  }
  const newFolder = () => macroStore.newFolder(macroList)

  /** A blank name takes nothing over. */
  const rename = (old: string, save: (name: string) => Promise<void>) => {
    const { name } = renameState
    setRenameState(noRename)
    if (name.trim() && name !== old) void save(name)
  }

  /** What was open stays open, so that no row moves from under the click that ended the renaming. */
  const renameFolder = (folder: MacroFolder, name: string) => {
    const inside = Object.keys(open).filter((id) => id.startsWith(folder.id))
    const renamed = inside.map((id) => [renamedId(folder, name) + id.slice(folder.id.length), {}])
    setOpen({ ...open, ...Object.fromEntries(renamed) })
    return macroStore.renameFolder(folder, name)
  }

  const tools: [StateSet, string, () => void][] = [
    [res.img.new_macro, res.text.新建宏(), newMacro],
    [res.img.new_folder, res.text.新建文件夹(), newFolder],
    [res.img.folder_close, res.text.关闭所有文件夹(), () => setOpen({})],
  ]
  const hasAccounts = hasService('account')
  const toShared = () => {
    if (!macroStore.checkIsRec('setErr')) showShared('macro')
  }
  const share = (macro: MacroRecord) => {
    if (macroStore.checkIsRec()) return
    setShared(macro)
  }
  return (
    <wq.ContextMenuView id="-1" onNewMacro={newMacro} onNewFolder={newFolder}>
      <wq.FlexView h={40} form="MacroBackground" alignItems="center" justifyContent="flex-end">
        {hasAccounts && (
          <wq.Button
            relative
            w="auto"
            h={30}
            wqStyle={{ margin: '0 auto 0 16px' }}
            mode="Bluer"
            text={res.text.热门()}
            clickHandle={toShared}
          />
        )}
        {tools.map(([path, label, press]) => (
          <wq.ImgButton
            key={label}
            relative
            w={32}
            h={32}
            marginRight={6}
            img={{ path, w: 18, h: 18 }}
            label={label}
            clickHandle={press}
          />
        ))}
      </wq.FlexView>
      <wq.TreeView
        y={46}
        h={446}
        options={macroList}
        selectedOptions={open}
        onChange={setOpen}
        clickId={currentSelectMacro?.localId}
        whenEmpty={
          <wq.Button relative w={140} h={32} mode="Border" text={`+ ${res.text.新建宏()}`} clickHandle={newMacro} />
        }
        contextMenu={{
          renameState,
          onSetRenameState: (id, name) => setRenameState({ id, name }),
          onRenameFolder: (folder: MacroFolder) => rename(folder.name, (name) => renameFolder(folder, name)),
          onRenameMacro: (macro) => rename(macro.name, (name) => macroStore.renameMacro(macro, name)),
          onNewMacro: macroStore.newMacro,
          onNewFolder: macroStore.newFolder,
          onDelete: macroStore.deleteMacro,
          onDeleteUnderFolder: macroStore.deleteFolder,
          onShareMacro: hasAccounts ? share : undefined,
          updateOutsideData: (macro) => {
            if (macro.localId !== currentSelectMacro?.localId) macroStore.setCurrentSelectMacro(macro)
          },
        }}
      />
      {shared && (
        <Share
          type="Macro"
          share={(describe) => shareStore.shareMacro(shared, describe)}
          close={() => setShared(undefined)}
        />
      )}
    </wq.ContextMenuView>
  )
})
