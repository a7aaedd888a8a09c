/** The `ref` of the chosen row or frame of a list: scrolls to it as soon as it is drawn or chosen. */
export const showAtOnce = (item: HTMLElement | null): void => item?.scrollIntoView({ block: 'nearest' })
