import { compareStructural } from 'mobx'
import type { ListPage, ServiceResult } from '../../contract/cloud.ts'
import { BaseStore } from './baseStore.ts'
import { showRefusal } from './serviceAnswer.ts'

interface Shown<Item, Order> extends ListPage<Item> {
  order: Order
  /** From 0. */
  page: number
}

interface Source<Item, Order, Query> {
  /** The order of a list that is new. `last` is that of the rows for another query. */
  firstOrder(last?: Order): Order
  /** What decides which items are listed, such as the selected device's screen. */
  query(): Query
  fetch(order: Order, page: number, query: Query): Promise<ServiceResult<ListPage<Item>>>
}

/** A server's list, one page at a time. Rows that were loaded for another query are never shown. */
export class PagedList<Item, Order, Query = unknown> extends BaseStore {
  private loaded: (Shown<Item, Order> & { query: Query }) | undefined = undefined
  /** The server has rows that the list lacks. */
  isOutdated = false
  readonly #source: Source<Item, Order, Query>
  /** The latest load, while it is under way. */
  #loading: { query: Query } | undefined

  constructor(source: Source<Item, Order, Query>) {
    super()
    this.#source = source
    this.observeFields()
  }

  override commonHandleSuccess = showRefusal

  get query(): Query {
    return this.#source.query()
  }

  get isLoaded(): boolean {
    return this.#isCurrent(this.loaded)
  }

  get shown(): Shown<Item, Order> {
    if (this.loaded && this.isLoaded) return this.loaded
    return { list: [], pageCount: 1, order: this.#source.firstOrder(this.loaded?.order), page: 0 }
  }

  /** Of loads that overlap, the one that began last counts. After a failure the page shown stays. */
  load = async (order: Order, page = 0): Promise<void> => {
    const loading = { query: this.query }
    this.#loading = loading
    const result = await this.doAsync(() => this.#source.fetch(order, page, loading.query))
    if (this.#loading !== loading) return
    this.#loading = undefined
    if (result?.errCode !== 0) return
    this.loaded = { ...result.data, ...loading, order, page }
    this.isOutdated = false
  }

  /** For a view that opens: it shows the rows seen last, where there are any. */
  fill = async (): Promise<void> => {
    const { list, order } = this.shown
    if ((list.length === 0 || this.isOutdated) && !this.#isCurrent(this.#loading)) await this.load(order)
  }

  /** Changes the rows as the server has just changed them. */
  change(change: (list: Item[]) => Item[]): void {
    if (this.loaded) this.loaded = { ...this.loaded, list: change(this.loaded.list) }
  }

  #isCurrent(load: { query: Query } | undefined): boolean {
    return load !== undefined && compareStructural(load.query, this.query)
  }
}
