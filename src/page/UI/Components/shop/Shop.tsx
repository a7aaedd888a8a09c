import { useState } from 'react'
import { startInfo } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { Rot } from './Rot.tsx'
import './shop.css'

const CATEGORIES = ['全部', '键盘', '鼠标', '耳机', '其他'] as const

/** What the maker offers. The chosen category changes nothing else on the page. */
export function Shop() {
  const [chosen, choose] = useState<(typeof CATEGORIES)[number]>('全部')
  const { shopSlides } = startInfo()
  return (
    <div className="shop scroll-y" data-view="Shop">
      <div className="shop-categories">
        {CATEGORIES.map((category) => (
          <button key={category} type="button" aria-pressed={category === chosen} onClick={() => choose(category)}>
            {res.text[category]()}
          </button>
        ))}
      </div>
      {shopSlides.length > 0 && <Rot imgArr={shopSlides} />}
      <div className="shop-block" />
    </div>
  )
}
