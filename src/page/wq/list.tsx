import { type ReactNode, useState } from 'react'
import './view.css'

export interface ListProps {
  w: number
  h: number
  itemCount: number
  /** Every row has this height, in px. */
  itemSize: () => number
  renderItem: (index: number) => ReactNode
}

/** A scrolling list that builds only the rows in view. */
export function List({ w, h, itemCount, itemSize, renderItem }: ListProps) {
  const [scrolled, setScrolled] = useState(0)
  const row = itemSize()
  const first = Math.max(0, Math.floor(scrolled / row))
  const last = Math.min(itemCount, Math.ceil((scrolled + h) / row))
  return (
    <div
      className="scroll-y"
      style={{ position: 'relative', width: w, height: h, outline: 'none' }}
      onScroll={(event) => setScrolled(event.currentTarget.scrollTop)}
    >
      <div style={{ height: itemCount * row }}>
        {Array.from({ length: Math.max(0, last - first) }, (_, n) => first + n).map((index) => (
          <div key={index} style={{ position: 'absolute', top: index * row, width: '100%', height: row }}>
            {renderItem(index)}
          </div>
        ))}
      </div>
    </div>
  )
}
