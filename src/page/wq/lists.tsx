import { type ReactNode, useEffect, useRef } from 'react'
import './lists.css'

export interface NormalListProps {
  items: readonly ReactNode[]
  /** Shows the end whenever the items change. */
  isScrollToBottom: boolean
  clickHandle?: () => void
}

export function NormalList({ items, isScrollToBottom, clickHandle }: NormalListProps) {
  const end = useRef<HTMLLIElement>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever the items change
  useEffect(() => {
    if (isScrollToBottom) end.current?.scrollIntoView()
  }, [items, isScrollToBottom])
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: a press beside the items only takes a selection back
    <ul
      id="scroll-list"
      className="normal-list scroll-y"
      onClick={(event) => {
        clickHandle?.()
        event.stopPropagation()
      }}
    >
      {items.map((item, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the callers' items have no other identity than their place
        <li key={place}>{item}</li>
      ))}
      <li ref={end} />
    </ul>
  )
}

export interface PageListProps {
  /** Number of pages. */
  count: number
  /** The page shown, from 0. */
  currentPage: number
  setPage: (index: number) => void
}

const ENDS = 2
const AROUND = 2

/** The numbers that a pager shows: both ends and a run around the current page; a gap is nothing. */
export function pagesShown(count: number, current: number): (number | undefined)[] {
  const shown = Array.from({ length: count }, (_, page) => page).filter(
    (page) => page < ENDS || page >= count - ENDS || Math.abs(page - current) <= AROUND,
  )
  return shown.flatMap((page, place) => (place > 0 && page - 1 !== shown[place - 1] ? [undefined, page] : [page]))
}

export const PageList = ({ count, currentPage, setPage }: PageListProps) => {
  const step = (text: string, to: number) => (
    <button type="button" disabled={to < 0 || to >= count} onClick={() => setPage(to)}>
      {text}
    </button>
  )
  return (
    <nav className="pager">
      {step('<', currentPage - 1)}
      {pagesShown(count, currentPage).map((page, place) =>
        page === undefined ? (
          // biome-ignore lint/suspicious/noArrayIndexKey: a gap is known by its place
          <span key={`gap ${place}`}>...</span>
        ) : (
          <button
            key={page}
            type="button"
            aria-current={page === currentPage ? 'page' : undefined}
            onClick={() => setPage(page)}
          >
            {page + 1}
          </button>
        ),
      )}
      {step('>', currentPage + 1)}
    </nav>
  )
}
