/** The `ref` of the chosen row of a list: scrolls to it as soon as it is drawn or chosen. */
export const showAtOnce = (row: HTMLElement | null): void => row?.scrollIntoView({ block: 'nearest' })
