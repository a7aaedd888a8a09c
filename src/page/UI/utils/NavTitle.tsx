import { useState } from 'react'
import './navTitle.css'

interface NavPage {
  title: string
  subPages?: readonly { key: string; title: string }[]
}

interface NavTitleProps {
  pages: readonly NavPage[]
  pageIndex: number
  clickHandler: (index: number) => void
  /** The entry then shows the sub page's title. */
  subPageClickHandler: (key: string) => void
}

/** A row of page titles; the current one can offer sub pages. */
export function NavTitle({ pages, pageIndex, clickHandler, subPageClickHandler }: NavTitleProps) {
  const [open, setOpen] = useState(false)
  const [shown, setShown] = useState(() => pages.map(({ title }) => title))

  const press = (place: number) => {
    const toggles = place === pageIndex && pages[place]?.subPages?.length
    setOpen(toggles ? !open : false)
    if (!toggles) clickHandler(place)
  }
  const pick = (place: number, key: string, title: string) => {
    subPageClickHandler(key)
    setShown(shown.with(place, title))
    setOpen(false)
  }
  return (
    <nav className="nav-title">
      {pages.map(({ title, subPages }, place) => (
        <div key={title}>
          <button
            type="button"
            aria-current={place === pageIndex || undefined}
            aria-expanded={subPages && open}
            onClick={() => press(place)}
          >
            {shown[place]}
            {subPages && <span className="nav-caret" />}
          </button>
          {open && subPages && (
            <ul>
              {subPages
                .filter((sub) => sub.title !== shown[place])
                .map((sub) => (
                  <li key={sub.key}>
                    <button type="button" onClick={() => pick(place, sub.key, sub.title)}>
                      {sub.title}
                    </button>
                  </li>
                ))}
            </ul>
          )}
        </div>
      ))}
    </nav>
  )
}
