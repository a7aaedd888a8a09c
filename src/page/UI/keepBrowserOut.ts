/** With Ctrl or Cmd these edit a text: by the key's number, which is the Latin letter's in every layout. */
const EDITING_LETTERS = 'ACVXYZ'
const EDITING_KEYS = /^(Arrow.+|Home|End|Backspace|Delete|Insert)$/

const isInTextField = ({ target }: Event): boolean => target instanceof Element && target.matches(':read-write')

/** Whether the browser would take the key for a command: reload, print, find, zoom, go back, open its tools. */
function isBrowserKey({ key, keyCode, ctrlKey, metaKey, altKey, shiftKey }: KeyboardEvent): boolean {
  // Alt+F4 closes a window everywhere, and Shift+F10 opens the menu where there is no key for it.
  if (/^(F\d+|Browser.+)$/.test(key)) return !((altKey && key === 'F4') || (shiftKey && key === 'F10'))
  // Ctrl with Alt is AltGr, which types.
  if (ctrlKey && altKey) return false
  const letter = String.fromCharCode(keyCode)
  // On a Mac, Alt alone types.
  if (altKey && !metaKey) return key === 'Home' || (/[A-Z]/.test(letter) && !navigator.userAgent.includes('Macintosh'))
  if (!ctrlKey && !metaKey) return shiftKey && key === 'Escape'
  if (EDITING_KEYS.test(key)) return shiftKey && (key === 'Delete' || key === 'Backspace')
  // Cmd+Q, H and M are the system's.
  return !(shiftKey ? 'VZ' : EDITING_LETTERS + (metaKey ? 'QHM' : '')).includes(letter)
}

/** The window is the application's: users press every key here, and none of them is meant for the browser. */
export function keepBrowserOut(): void {
  const cancel = <Type extends keyof WindowEventMap>(type: Type, when: (event: WindowEventMap[Type]) => boolean) =>
    window.addEventListener(type, (event) => when(event) && event.preventDefault(), { capture: true, passive: false })
  const hasFiles = ({ dataTransfer }: DragEvent) => dataTransfer?.types.includes('Files') === true

  cancel('keydown', isBrowserKey)
  // A button that is held by a key would act again and again.
  cancel('keydown', ({ key, repeat, target }) => repeat && key === 'Enter' && target instanceof HTMLButtonElement)
  cancel('contextmenu', (event) => !isInTextField(event))
  cancel('wheel', ({ ctrlKey }) => ctrlKey)
  // A press that moves a little would drag a picture and be no click, or carry a field's text into another.
  cancel('dragstart', () => true)
  // A file that is dropped beside its place would be opened.
  cancel('dragover', hasFiles)
  cancel('drop', hasFiles)
}
