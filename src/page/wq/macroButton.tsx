import { type MacroEvent, MouseKey } from '../../contract/profile.ts'
import { res } from '../res/index.ts'
import { type AddedKind, MacroContextMenu } from './macroMenus.tsx'
import { DoubleNumberInput, NumberInput } from './numberInput.tsx'
import './macroButton.css'

const buttonPictures: Readonly<Record<number, string>> = {
  [MouseKey.Left]: res.img.left_mouse_key,
  [MouseKey.Middle]: res.img.middle_mouse_key,
  [MouseKey.Right]: res.img.right_mouse_key,
  [MouseKey.Forward]: res.img.mouse_keyUp,
  [MouseKey.Back]: res.img.mouse_keydown,
}

/** A zero-width space lets "num_Enter" break between its words. */
const fitted = (name: string): string => (name === 'BackSpace' ? 'BackS' : name.replace(/(?<=num_)(?=\w{3})/, '\u200b'))

/** From a second on in whole seconds. */
const delayText = (value = 0): [string, string] =>
  value < 1000 ? [String(value), 'ms'] : [String(Math.round(value / 1000)), 's']

/** An empty text keeps the old step. */
const stepOf = (text: string, old: number | undefined): number | undefined =>
  text === '' ? old : Number.isNaN(Number.parseInt(text, 10)) ? 1 : Number.parseInt(text, 10)

export interface MacroButtonProps {
  item: MacroEvent
  nameOfKey: (usage: number) => string
  /** The menu of this tile is open. */
  isContextVisible: boolean
  /** It shows its fields, or waits for a key or button. */
  isEditing: boolean
  clickHandle: () => void
  addHandle: (kind: AddedKind) => void
  editHandle: () => void
  /** Gets the event as its fields have changed it. */
  changeHandle: (event: MacroEvent) => void
  deleteHandle: () => void
}

/** The tile of one event of a macro, which can be changed in place. */
export function MacroButton(props: MacroButtonProps) {
  const { item, isContextVisible, isEditing, clickHandle, addHandle, editHandle, changeHandle, deleteHandle } = props
  const isCaptured = item.type === 'keyboard' || item.type === 'mouse_button'

  const content = () => {
    switch (item.type) {
      case 'keyboard':
        return !isEditing && <span className="event-key">{fitted(props.nameOfKey(item.value ?? 0))}</span>
      case 'mouse_button': {
        const picture = buttonPictures[item.value ?? 0]
        return !isEditing && picture && <img src={picture} alt="" width={11} height={17} />
      }
      case 'delay': {
        if (isEditing)
          return <NumberInput value={item.value} inputFinished={(value) => changeHandle({ ...item, value })} />
        const [number, unit] = delayText(item.value)
        return (
          <>
            <span>{number}</span>
            <span>{unit}</span>
          </>
        )
      }
      case 'mouse_move':
        if (isEditing) {
          return (
            <DoubleNumberInput
              placeHolderTop="X"
              placeHolderBottom="Y"
              inputFinished={(x, y) => changeHandle({ ...item, dx: stepOf(x, item.dx), dy: stepOf(y, item.dy) })}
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
    <div className={`event-tile ${item.type}`} aria-current={isEditing || undefined}>
      {isEditing && !isCaptured ? (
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
      {isContextVisible && (
        <div
          // Above everything: the menu reaches over the tiles around it and out of the scrolling list.
          popover="manual"
          ref={(menu) => menu?.showPopover()}
          className="event-menu-layer"
        >
          <MacroContextMenu
            clickHandle={clickHandle}
            addHandle={addHandle}
            editHandle={editHandle}
            deleteHandle={deleteHandle}
          />
        </div>
      )}
    </div>
  )
}
