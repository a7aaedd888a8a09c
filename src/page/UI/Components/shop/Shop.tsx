import { useEffect, useState } from 'react'
import { desktop, startInfo } from '../../../desktop.ts'
import './shop.css'

const PERIOD = 3000

/** What the maker offers: pictures that follow each other and lead to web pages. */
export function Shop() {
  const slides = startInfo().shopSlides
  const [shown, setShown] = useState(0)
  const [paused, setPaused] = useState(false)

  useEffect(() => {
    if (paused || slides.length < 2) return
    const timer = setTimeout(() => setShown((shown + 1) % slides.length), PERIOD)
    return () => clearTimeout(timer)
  }, [shown, paused, slides])

  return (
    <section
      className="shop"
      data-view="Shop"
      onPointerEnter={() => setPaused(true)}
      onPointerLeave={() => setPaused(false)}
    >
      {slides.map(({ img, url }, place) => (
        <button
          key={url}
          type="button"
          className="shop-slide"
          aria-label={url}
          aria-hidden={place !== shown}
          tabIndex={place === shown ? 0 : -1}
          onClick={() => desktop().window.openAddress(url)}
        >
          <img src={`/company/${img}`} alt="" />
        </button>
      ))}
      <div className="shop-dots">
        {slides.map(({ url }, place) => (
          <button
            key={url}
            type="button"
            aria-label={String(place + 1)}
            aria-current={place === shown || undefined}
            onClick={() => setShown(place)}
          />
        ))}
      </div>
    </section>
  )
}
