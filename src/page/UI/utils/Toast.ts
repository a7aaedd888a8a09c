import type { ReactNode } from 'react'
import { toast } from 'react-toastify/unstyled'

const REPEAT_AFTER = 2000
let last: ReactNode = ''
let forget: ReturnType<typeof setTimeout> | undefined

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
    autoClose: 2000,
    hideProgressBar: true,
    closeOnClick: true,
    pauseOnHover: true,
    draggable: false,
  })
}
