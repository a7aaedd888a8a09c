import { res } from '../../res/index.ts'
import { storeRegistry } from '../registry.ts'
import { Unreadable } from './files.ts'

/** The result of work with pictures, under the loading layer; nothing when it failed, which the user is then told. */
export async function pictureWork<R>(work: () => Promise<R>, sender = 'pictures'): Promise<R | undefined> {
  const { toastStore } = storeRegistry
  toastStore.setGIFState('busy', sender)
  try {
    return await work()
  } catch (error) {
    console.warn('Picture: ', error)
    toastStore.setInfo(error instanceof Unreadable ? error.message : res.text.无法完成请求())
    return undefined
  } finally {
    toastStore.setGIFState('idle', sender)
  }
}
