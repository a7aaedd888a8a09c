import { res } from '../res/index.ts'
import { storeRegistry } from '../store/registry.ts'

/** What no operation caught reaches the user all the same; the browser logs its own wording. */
export function tellOfErrors(): void {
  const tell = () => storeRegistry.toastStore.setErr(res.text.无法完成请求())
  window.addEventListener('unhandledrejection', tell)
  // The browser's notices about layout come this way too, without an error.
  window.addEventListener('error', ({ error }) => error && tell())
}
