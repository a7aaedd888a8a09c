import { observer } from 'mobx-react-lite'
import { type ReactNode, useEffect } from 'react'
import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import type { PagedList } from '../../../store/pagedList.ts'
import { wq } from '../../../wq/index.ts'
import './scheme.css'

export type Column<Item> = [title: MessageKey, cell: (item: Item) => ReactNode, width?: number]

interface ListFrameProps<Item, Order, Query> {
  view: string
  source: PagedList<Item, Order, Query>
  orders: [NoInfer<Order>, MessageKey][]
  columns: (Column<Item> | false | undefined)[]
  idOf: (item: Item) => number
  /** Stands under the table. */
  children?: ReactNode
}

/** A public list: its orders, one page of it as a table, and the pager. */
function Frame<Item, Order, Query>({
  view,
  source,
  orders,
  columns,
  idOf,
  children,
}: ListFrameProps<Item, Order, Query>) {
  const { list, order, page, pageCount } = source.shown
  const query = JSON.stringify(source.query)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another query has other rows
  useEffect(() => void source.fill(), [source, query, source.isOutdated])

  const shown = columns.filter((column) => !!column)
  return (
    <section className="shared-list" data-view={view}>
      <header>
        {orders.map(([name, title]) => (
          <wq.Button
            key={title}
            relative
            w={148}
            h={30}
            mode="Scheme"
            text={res.text[title]()}
            isHighlight={name === order}
            clickHandle={() => source.load(name)}
          />
        ))}
      </header>
      <table>
        <thead>
          <tr>
            {shown.map(([title, , width]) => (
              <th key={title} style={{ width }}>
                {res.text[title]()}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {list.map((item) => (
            <tr key={idOf(item)}>
              {shown.map(([title, cell]) => {
                const content = cell(item)
                return (
                  <td key={title} title={typeof content === 'string' ? content : undefined}>
                    {content}
                  </td>
                )
              })}
            </tr>
          ))}
        </tbody>
      </table>
      {list.length === 0 && source.isLoaded && <p className="nothing">{res.text.这里还没有内容()}</p>}
      <footer>
        {children}
        {/* Also under a page whose items were all left out. */}
        {(list.length > 0 || pageCount > 1) && (
          <wq.PageList relative h={30} count={pageCount} currentPage={page} setPage={(to) => source.load(order, to)} />
        )}
      </footer>
    </section>
  )
}

export const ListFrame = observer(Frame) as typeof Frame
