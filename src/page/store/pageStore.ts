import { autorun } from 'mobx'
import { GA } from '../sdk/GA.ts'
import { BaseStore } from './baseStore.ts'

/** The names of the first tabs in usage reports. */
const PAGES = ['主要设置', '灯光设置', '宏编辑', '方案共享', '个人中心', '支持']

/** Which tab the main layout shows, as a position in its list; the list depends on the device. */
export class PageStore extends BaseStore {
  pageIndex = 0

  constructor() {
    super()
    this.observeFields()
  }

  setPageIndex = this.setter('pageIndex')

  /** Reports the page shown, now and at each change. The desktop must be there by then. */
  reportPages = () => autorun(() => GA.trackPage(PAGES[this.pageIndex] ?? ''))
}
