import { expect, it } from 'vitest'
import { meanColour, placeInPicture } from './screenColour.ts'

it('finds a screen that stands left of the first one, and lower', () => {
  const first = { left: 0, top: 0, width: 2000, height: 1000 }
  const beside = { left: -1000, top: 500, width: 1000, height: 1000 }
  expect([first, beside].map((screen) => placeInPicture(screen, [first, beside], 300, 150))).toEqual([
    { left: 100, top: 0, width: 200, height: 100 },
    { left: 0, top: 50, width: 100, height: 100 },
  ])
})

it('lets every pixel count', () => {
  const pixels = Uint8ClampedArray.of(255, 0, 0, 255, 0, 0, 90, 255, 0, 30, 90, 255)
  expect([...meanColour(pixels)]).toEqual([85, 10, 60, 255])
})
