import type { Size } from './shell.ts'

export type Area = Size & { left: number; top: number }

export interface Measures {
  display: Size
  /** What the display's bars leave free. */
  free: Area
  frame: Size
}

/** Runs in the page, and answers its `Measures`. The frame has its true size from the first painted frame on. */
export const measure = `new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(() => done({
  display: { width: screen.width, height: screen.height },
  free: { left: screen.availLeft, top: screen.availTop, width: screen.availWidth, height: screen.availHeight },
  frame: { width: outerWidth - innerWidth, height: outerHeight - innerHeight },
}))))`

/** A window with a page of this size, in the middle of the display. */
export function centred(page: Size, { frame, free }: Measures): Area {
  const [width, height] = [page.width + frame.width, page.height + frame.height]
  const margin = (room: number) => Math.max(0, Math.round(room / 2))
  return { width, height, left: free.left + margin(free.width - width), top: free.top + margin(free.height - height) }
}
