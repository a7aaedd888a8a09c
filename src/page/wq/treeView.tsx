import { observer } from 'mobx-react-lite'
import type { ReactNode } from 'react'
import type { MacroRecord } from '../../contract/profile.ts'
import { res } from '../res/index.ts'
import type { MacroFolder } from '../sdk/DBService/macros.ts'
import { useStore } from '../store/store.ts'
import { CheckBox } from './checkBox.tsx'
import { ContextMenuView } from './contextMenu.tsx'
import { TextEll } from './text.tsx'
import { TextInput } from './textField.tsx'
import { ImgButton } from './tiles.tsx'
import './treeView.css'

/** The open folders, by their ids. */
export type OpenFolders = Readonly<Record<string, object>>

interface EditMode {
  /** The row whose name is being typed, a folder's id or a macro's number as text, and the text so far. */
  renameState: { id: string; name: string }
  onSetRenameState: (id: string, text: string) => void
  onRenameFolder: (folder: MacroFolder) => void
  onRenameMacro: (macro: MacroRecord) => void
  onNewMacro: (folder: MacroFolder) => void
  onNewFolder: (folder: MacroFolder) => void
  onDelete: (macro: MacroRecord) => void
  onDeleteUnderFolder: (folder: MacroFolder) => void
  /** The user picked a macro. */
  updateOutsideData: (macro: MacroRecord) => void
  /** Absent where macros can't be shared. */
  onShareMacro?: (macro: MacroRecord) => void
}

interface PickMode {
  checkState: Readonly<Record<number, boolean>>
  changeChecked: (localId: number, macro: MacroRecord) => void
}

export interface TreeViewProps {
  options: MacroFolder
  selectedOptions: OpenFolders
  onChange: (open: OpenFolders) => void
  clickId?: number
  /** Macros are edited, or else picked. */
  contextMenu?: EditMode
  checkBoxState?: PickMode
  /** Stands in place of an empty library. */
  whenEmpty?: ReactNode
}

const NameField = ({ edit, id, finish }: { edit: EditMode; id: string; finish: () => void }) => (
  <TextInput
    value={edit.renameState.name}
    autoFocus
    placeholder={res.text.请输入名称()}
    onChange={(event) => edit.onSetRenameState(id, event.target.value)}
    inputFinished={finish}
  />
)

/** The library of macros. It draws what its page holds: which folders are open, which row is renamed, what is ticked. */
export const TreeView = observer((props: TreeViewProps) => {
  const { macroStore } = useStore()
  const { options, selectedOptions, onChange, clickId, contextMenu: edit, checkBoxState: pick, whenEmpty } = props

  const toggle = ({ id }: MacroFolder) => {
    if (macroStore.checkIsRec('setErr')) return
    const { [id]: open, ...others } = selectedOptions
    onChange(open ? others : { ...others, [id]: {} })
  }

  const menu = (id: string, name: string, folder: MacroFolder, remove: () => void, row: ReactNode) =>
    edit ? (
      <ContextMenuView
        id={id}
        onRename={() => edit.onSetRenameState(id, name)}
        onNewMacro={() => edit.onNewMacro(folder)}
        onNewFolder={() => edit.onNewFolder(folder)}
        onDelete={remove}
      >
        {row}
      </ContextMenuView>
    ) : (
      row
    )

  const macroRow = (macro: MacroRecord, folder: MacroFolder) => {
    const { localId = 0, name } = macro
    const id = String(localId)
    if (pick) {
      const checkState = pick.checkState[localId] ?? false
      return <CheckBox text={name} {...{ checkState }} clickHandle={() => pick.changeChecked(localId, macro)} />
    }
    if (!edit) return null
    if (edit.renameState.id === id) return <NameField edit={edit} id={id} finish={() => edit.onRenameMacro(macro)} />
    const choose = () => {
      if (!macroStore.checkIsRec('setErr')) edit.updateOutsideData(macro)
    }
    return menu(
      id,
      name,
      folder,
      () => edit.onDelete(macro),
      <>
        <button type="button" className="tree-name" aria-current={clickId === localId || undefined} onClick={choose}>
          <TextEll type="树形文字" text={name} style={{ maxWidth: 200 }} />
        </button>
        {edit.onShareMacro && (
          <span className="tree-tool share">
            <ImgButton
              img={{ path: res.img.bottom_share }}
              label={`${res.text.分享()} ${name}`}
              clickHandle={() => edit.onShareMacro?.(macro)}
            />
          </span>
        )}
        <span className="tree-tool">
          <ImgButton
            img={{ path: res.img.bottom_delete }}
            label={`${res.text.删除()} ${name}`}
            clickHandle={() => edit.onDelete(macro)}
          />
        </span>
      </>,
    )
  }

  const folderRow = (folder: MacroFolder) => {
    const { id, name } = folder
    if (edit?.renameState.id === id) return <NameField edit={edit} id={id} finish={() => edit.onRenameFolder(folder)} />
    return menu(
      id,
      name,
      folder,
      () => edit?.onDeleteUnderFolder(folder),
      <button type="button" className="tree-name" aria-expanded={id in selectedOptions} onClick={() => toggle(folder)}>
        <img src={res.img.edit_folder} alt="" width={16} height={16} />
        <span className="tree-caret" />
        <TextEll type="树形文字" text={name} style={{ maxWidth: 230 }} />
      </button>,
    )
  }

  /** The root has no row of its own and is always open. */
  const content = (folder: MacroFolder): ReactNode => (
    <ul>
      {folder.macros.map((macro) => (
        <li key={macro.localId}>
          <div className="tree-row">{macroRow(macro, folder)}</div>
        </li>
      ))}
      {folder.folders.map((inner, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: its id changes with its name, and a click may be under way in it
        <li key={place}>
          <div className="tree-row">{folderRow(inner)}</div>
          {inner.id in selectedOptions && content(inner)}
        </li>
      ))}
    </ul>
  )
  const isEmpty = options.macros.length + options.folders.length === 0
  return <div className="tree scroll-y">{isEmpty ? <div className="empty">{whenEmpty}</div> : content(options)}</div>
})
