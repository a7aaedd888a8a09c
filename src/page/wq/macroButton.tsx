import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import { type MacroEvent, MouseKey } from '../../contract/profile.ts'
import { res } from '../res/index.ts'
import { useStore } from '../store/store.ts'
import { type AddedKind, MacroContextMenu } from './macroMenus.tsx'
import { DoublueNumberInut, NumberInput } from './numberInput.tsx'
import './macroButton.css'

const buttonPictures: Readonly<Record<number, string>> = {
  [MouseKey.Left]: res.img.left_mouse_key,
  [MouseKey.Middle]: res.img.middle_mouse_key,
  [MouseKey.Right]: res.img.right_mouse_key,
  [MouseKey.Forward]: res.img.mouse_keyUp,
  [MouseKey.Back]: res.img.mouse_keydown,
}

const keyName = (value = 0): string => {
  const name = res.映射.hidCodeMapKeyName(value) ?? ''
  return name === 'BackSpace' ? 'BackS' : name
}

/** From a second on in whole seconds. */
const delayText = (value = 0): [string, string] =>
  value < 1000 ? [String(value), 'ms'] : [String(Math.round(value / 1000)), 's']

/** An empty text keeps the old step. */
const stepOf = (text: string, old: number | undefined): number | undefined =>
  text === '' ? old : Number.parseInt(text, 10) || (Number.parseInt(text, 10) === 0 ? 0 : 1)

export interface MacroButtonProps {
  item: MacroEvent
  /** The menu of this tile is open. */
  isContextVisible: boolean
  /** Just inserted: its editor opens at once. */
  isAddState: boolean
  clickHandle: () => void
  addHandle: (kind: AddedKind) => void
  /** Gets the changed event, or the event for which a key or button is to be captured. */
  editHandle: (event: MacroEvent) => void
  deleteHandle: () => void
}

/** The tile of one event of a macro, which can be changed in place. */
export const MacroButton = observer((props: MacroButtonProps) => {
  const { item, isContextVisible, isAddState, clickHandle, addHandle, editHandle, deleteHandle } = props
  const { macroStore } = useStore()
  const [editing, setEditing] = useState(false)
  const isCaptured = item.type === 'keyboard' || item.type === 'mouse_button'

  const edit = () => {
    setEditing(true)
    if (isCaptured) editHandle({ ...item })
  }
  const change = (event: MacroEvent) => {
    editHandle(event)
    setEditing(false)
    void macroStore.uiSaveMacro()
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the tile was inserted
  useEffect(() => {
    if (isAddState) edit()
  }, [isAddState])
  // biome-ignore lint/correctness/useExhaustiveDependencies: the captured key has taken the place of the old event
  useEffect(() => {
    if (isCaptured && !isAddState) setEditing(false)
  }, [item])

  const content = () => {
    switch (item.type) {
      case 'keyboard':
        return !editing && <span className="event-key">{keyName(item.value)}</span>
      case 'mouse_button': {
        const picture = buttonPictures[item.value ?? 0]
        return !editing && picture && <img src={picture} alt="" width={11} height={17} />
      }
      case 'delay': {
        if (editing) return <NumberInput inputFinished={(value) => change({ ...item, value })} />
        const [number, unit] = delayText(item.value)
        return (
          <>
            <span>{number}</span>
            <span>{unit}</span>
          </>
        )
      }
      case 'mouse_move':
        if (editing) {
          return (
            <DoublueNumberInut
              placeHolderTop="X"
              placeHolderBottom="Y"
              inputFinished={(x, y) => change({ ...item, dx: stepOf(x, item.dx), dy: stepOf(y, item.dy) })}
            />
          )
        }
        return (
          <>
            <span>X:{item.dx}</span>
            <span>Y:{item.dy}</span>
          </>
        )
    }
  }

  return (
    <div className={`event-tile ${item.type}`}>
      {isContextVisible && !editing && (
        <div
          // Above everything: the menu reaches over the tiles around it and out of the scrolling list.
          popover="manual"
          ref={(menu) => menu?.showPopover()}
          className="event-menu-layer"
        >
          <MacroContextMenu
            clickHandle={clickHandle}
            addHandle={addHandle}
            editeHandle={edit}
            deleteHandle={deleteHandle}
          />
        </div>
      )}
      {editing && !isCaptured ? (
        content()
      ) : (
        <button
          type="button"
          onClick={(event) => {
            event.stopPropagation()
            clickHandle()
          }}
        >
          {content()}
          {isCaptured && (
            <span
              role="img"
              className={`event-arrow ${item.action}`}
              aria-label={item.action === 'up' ? res.text.抬起() : res.text.按下()}
            />
          )}
        </button>
      )}
    </div>
  )
})
