import { storeRegistry } from '../../../store/registry.ts'

/** Goes to what users have shared, the most downloaded first. */
export function showShared(kind: 'config' | 'macro'): void {
  const { macroStore, pageStore, shareStore } = storeRegistry
  macroStore.stopHook()
  void (kind === 'config' ? shareStore.configs : shareStore.macros).load('count')
  shareStore.setCurrentShareListNum(kind === 'config' ? 0 : 1)
  pageStore.setPageIndex(shareStore.macrosPage)
}
