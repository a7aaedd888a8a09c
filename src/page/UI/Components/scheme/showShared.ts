import { storeRegistry } from '../../../store/registry.ts'

/** Goes to what users have shared, the most downloaded first. */
export function showShared(kind: 'config' | 'macro'): void {
  const { macroStore, pageStore, shareStore } = storeRegistry
  macroStore.stoptHook()
  shareStore.setShareListPage(kind, 'count')
  pageStore.setPageIndex(shareStore.macrosPage)
}
