import type { MessageKey } from '../res/string/texts/zh-CN.ts'

export type PageTitle = MessageKey | 'shop'

/** What the view of a page gets. */
export interface PageProps {
  openPage: (title: PageTitle) => void
}
