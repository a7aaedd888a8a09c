import { type RefObject, useEffect, useRef } from 'react'

/** Scrolls a list to its selected item whenever another one is selected. */
export function useSelectedInView<T extends HTMLElement>(selected: number): RefObject<T | null> {
  const list = useRef<T>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another item is selected
  useEffect(() => {
    list.current?.querySelector('[aria-current]')?.scrollIntoView({ block: 'nearest', inline: 'nearest' })
  }, [selected])
  return list
}
