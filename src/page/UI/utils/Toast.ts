import type { ReactNode } from 'react'
import { toast } from 'react-toastify/unstyled'

const REPEAT_AFTER = 2000
let last: ReactNode = ''
let forget: ReturnType<typeof setTimeout> | undefined

/** Milliseconds. A text that says what to do, or names a file, takes longer to read. */
const readingTime = (text: ReactNode) => Math.max(2000, typeof text === 'string' ? 50 * text.length : 0)

/** Shows a message at the top of the page; the one shown last is not repeated at once. */
export function toToast(type: string, text: ReactNode): void {
  if (text === last) return
  last = text
  clearTimeout(forget)
  forget = setTimeout(() => {
    last = ''
  }, REPEAT_AFTER)
  toast[type === 'error' ? 'error' : 'info'](text, {
    position: 'top-center',
    autoClose: readingTime(text),
    hideProgressBar: true,
    closeOnClick: true,
    pauseOnHover: true,
    draggable: false,
  })
}
