import { useEffect, useLayoutEffect, useState } from 'react'
import type { ShopSlide } from '../../../../contract/company.ts'
import { desktop } from '../../../desktop.ts'
import { BytesImage } from '../../utils/BytesImage.tsx'

const PERIOD = 3000

/** The page may load nothing from the web itself. Without its picture a slide shows where it leads. */
function SlidePicture({ place, url }: { place: number; url: string }) {
  const [bytes, setBytes] = useState<Uint8Array>()
  useEffect(() => {
    void desktop().company.slidePicture(place).then(setBytes)
  }, [place])
  return bytes ? <BytesImage bytes={bytes} onError={() => setBytes(undefined)} /> : url
}

/** Pictures that follow each other and lead to web pages. */
export function Rot({ imgArr }: { imgArr: readonly ShopSlide[] }) {
  const [shown, setShown] = useState(0)
  const [paused, setPaused] = useState(false)

  useLayoutEffect(() => {
    if (paused) return
    const timer = setTimeout(() => setShown((shown + 1) % imgArr.length), PERIOD)
    return () => clearTimeout(timer)
  }, [shown, paused, imgArr])

  const pausing = { onPointerEnter: () => setPaused(true), onPointerLeave: () => setPaused(false) }
  const choose = (place: number) => {
    if (place === shown) return
    setShown(place)
    setPaused(false)
  }
  // Two slides may lead to the same page.
  const slides = imgArr.map(({ url }, place) => ({ url, place }))
  return (
    <div className="shop-slides" aria-live={paused ? 'polite' : 'off'} {...pausing}>
      {slides.map(({ url, place }) => (
        <button
          key={place}
          type="button"
          className="shop-slide"
          aria-label={url}
          inert={place !== shown}
          onClick={() => desktop().window.openAddress(url)}
        >
          <SlidePicture place={place} url={url} />
        </button>
      ))}
      <div className="shop-dots">
        {slides.map(({ place }) => (
          <button
            key={place}
            type="button"
            aria-label={String(place + 1)}
            aria-current={place === shown || undefined}
            onClick={() => choose(place)}
            {...pausing}
          />
        ))}
      </div>
    </div>
  )
}
