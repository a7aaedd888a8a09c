import { type MouseEvent, type ReactNode, useRef } from 'react'
import { res } from '../res/index.ts'
import './contextMenu.css'

export interface ContextMenuProps {
  id: string
  /** The area that opens the menu. */
  children?: ReactNode
  onRename?: () => void
  onNewMacro: () => void
  onNewFolder: () => void
  onDelete?: () => void
}

export function ContextMenuView({ id, children, onRename, onNewMacro, onNewFolder, onDelete }: ContextMenuProps) {
  const menu = useRef<HTMLDivElement>(null)
  const open = async (event: MouseEvent<HTMLElement>) => {
    event.preventDefault()
    event.stopPropagation()
    // On Linux and macOS the button is still down, and older browsers take its release for a click outside the menu.
    if (event.buttons)
      await new Promise((goOn) => addEventListener('pointerup', () => setTimeout(goOn), { once: true }))
    const element = menu.current
    if (!element) return
    // Only what is shown has a size and a zoom.
    element.showPopover()
    const { width, height } = element.getBoundingClientRect()
    const zoom = element.currentCSSZoom
    element.style.left = `${Math.min(event.clientX, innerWidth - width) / zoom}px`
    element.style.top = `${Math.min(event.clientY, innerHeight - height) / zoom}px`
    element.querySelector('button')?.focus()
  }
  const entries = [
    onRename && { text: res.text.重命名(), call: onRename },
    { text: res.text.新建宏(), call: onNewMacro },
    { text: res.text.新建文件夹(), call: onNewFolder },
    onDelete && { text: res.text.删除(), call: onDelete },
  ].filter((entry) => !!entry)
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only opens the menu, whose entries are buttons
    <div className="context-area" onContextMenu={open}>
      {children}
      <div ref={menu} id={`menu-${id}`} popover="auto" role="menu" className="context-menu notoutside">
        {entries.map(({ text, call }) => (
          <button
            key={text}
            type="button"
            role="menuitem"
            className="notoutside"
            onClick={(event) => {
              event.stopPropagation()
              menu.current?.hidePopover()
              call()
            }}
            onKeyDown={(event) => {
              const next =
                event.key === 'ArrowDown'
                  ? event.currentTarget.nextElementSibling
                  : event.key === 'ArrowUp' && event.currentTarget.previousElementSibling
              if (next instanceof HTMLElement) next.focus()
            }}
          >
            {text}
          </button>
        ))}
      </div>
    </div>
  )
}
