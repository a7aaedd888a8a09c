import type { ReactNode } from 'react'
import './support.css'

/** One subject of a page that consists of several. */
export const Card = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="support-card" aria-label={title}>
    <h2>{title}</h2>
    {children}
  </section>
)
