import { useState } from 'react'
import type { MacroEvent } from '../../contract/profile.ts'
import { res } from '../res/index.ts'
import { positioned } from './box.tsx'
import { Button } from './button.tsx'
import './macroMenus.css'

export type AddedKind = Extract<MacroEvent['type'], 'keyboard' | 'delay' | 'mouse_move'>

const kinds = [
  ['keyboard', '按键'],
  ['delay', '延迟'],
  ['mouse_move', '坐标'],
] as const

/** "Head" stands over the list of events and adds at its end; "Body" belongs to one event. */
const forms = {
  Head: { add: 'MacroAdd_Head', sub: 'MacroSub_Head', offered: ['keyboard', 'mouse_move'] },
  Body: { add: 'MacroAdd', sub: 'MacroSub', offered: ['keyboard', 'delay', 'mouse_move'] },
} as const

export interface AddMacroContextMenuProps {
  mode: keyof typeof forms
  isOpen: boolean
  isDisabled?: boolean
  changeSub: () => void
  addHandle: (kind: AddedKind) => void
}

export function AddMacroContextMenu(props: AddMacroContextMenuProps) {
  const { mode, isOpen, isDisabled, changeSub, addHandle } = props
  const { add, sub, offered } = forms[mode]
  return (
    <div className={`add-menu ${mode}`}>
      <Button
        mode={add}
        text={res.text.添加()}
        isDisabled={isDisabled}
        classname="notoutside"
        clickHandle={changeSub}
      />
      {!isDisabled && <span className="add-caret" />}
      {isOpen && (
        <ul className="bare">
          {kinds
            .filter(([kind]) => (offered as readonly string[]).includes(kind))
            .map(([kind, text]) => (
              <li key={kind}>
                <Button mode={sub} text={res.text[text]()} classname="notoutside" clickHandle={() => addHandle(kind)} />
              </li>
            ))}
        </ul>
      )}
    </div>
  )
}

const PlacedAdd = positioned(AddMacroContextMenu)
const PlacedButton = positioned(Button)

export interface MacroContextMenuProps {
  clickHandle: () => void
  addHandle: (kind: AddedKind) => void
  editHandle: () => void
  deleteHandle: () => void
}

/** The menu around the tile of the selected event. */
export function MacroContextMenu({ clickHandle, addHandle, editHandle, deleteHandle }: MacroContextMenuProps) {
  const [adding, setAdding] = useState(false)
  return (
    <div className="event-menu">
      <button type="button" className="event-frame notoutside" aria-label={res.text.关闭窗口()} onClick={clickHandle} />
      <PlacedAdd
        y={-63}
        w="max-content"
        h={24}
        mode="Body"
        isOpen={adding}
        changeSub={() => setAdding(!adding)}
        addHandle={addHandle}
      />
      <PlacedButton
        y={-34}
        w="max-content"
        h={24}
        mode="MacroEdit"
        text={res.text.修改()}
        classname="notoutside"
        clickHandle={editHandle}
      />
      <PlacedButton
        y={58}
        w="max-content"
        h={24}
        mode="MacroDelete"
        text={res.text.删除()}
        classname="notoutside"
        clickHandle={deleteHandle}
      />
    </div>
  )
}
