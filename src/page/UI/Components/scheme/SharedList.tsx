import { observer } from 'mobx-react-lite'
import type { RankType } from '../../../../contract/cloud.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { relativeTime } from '../img_share/relativeTime.ts'
import './scheme.css'

interface SharedRow {
  id: number
  name: string
  describe: string
  deviceName?: string
  username?: string
  /** How long ago it was shared, in words. */
  time: string
  downloadTimes: number
  download: () => void
}

interface SharedListProps {
  view: string
  rows: SharedRow[]
  pageIndex: number
  /** Number of pages. */
  count: number
  rank: RankType
  load: (rank: RankType, page: number) => void
}

/** What users have shared, ranked by downloads or by age. */
const SharedList = ({ view, rows, pageIndex, count, rank, load }: SharedListProps) => {
  const ranks: [RankType, string][] = [
    ['count', res.text.最热()],
    ['time', res.text.最新()],
  ]
  const { 文件名称, 文件描述, 设备名称, 用户名, 时间, 下载量, 下载 } = res.text
  return (
    <section data-view={view}>
      <div className="shared-ranks">
        {ranks.map(([type, text]) => (
          <wq.Button
            key={type}
            relative
            w={148}
            h={30}
            mode="Scheme"
            text={text}
            isHightLight={type === rank}
            clickHandle={() => load(type, 0)}
          />
        ))}
      </div>
      <table className="shared-list">
        <thead>
          <tr>
            {[文件名称, 文件描述, 设备名称, 用户名, 时间, 下载量, 下载].map((title) => (
              <th key={title()}>{title()}</th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rows.map((row) => (
            <tr key={row.id}>
              {[row.name, row.describe, row.deviceName, row.username, row.time, row.downloadTimes]
                // Other people's items may hold what is no text.
                .map((cell) => String(cell ?? ''))
                .map((cell, column) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: a cell is known by its column
                  <td key={column} title={cell}>
                    {cell}
                  </td>
                ))}
              <td>
                <wq.Button relative w={106} h={24} mode="下载" text={下载()} clickHandle={row.download} />
              </td>
            </tr>
          ))}
        </tbody>
      </table>
      {rows.length > 0 && (
        <wq.PageList y={480} h={30} count={count} currentPage={pageIndex} setPage={(page) => load(rank, page)} />
      )}
    </section>
  )
}

/** Profiles of all users. */
export const ConfigScheme = observer(() => {
  const { shareStore } = useStore()
  return (
    <SharedList
      view="ConfigScheme"
      rows={shareStore.configShareList.map((item) => ({
        ...item,
        name: item.config.name,
        deviceName: item.config.deviceType?.displayName,
        username: item.config.user?.name,
        time: relativeTime(item.createAt),
        download: () => shareStore.downloadSharedConfig(item),
      }))}
      pageIndex={shareStore.configPageIndex}
      count={shareStore.configPageCount}
      rank={shareStore.configPageType}
      load={shareStore.getConfigShareList}
    />
  )
})

/** Macros of all users. */
export const MacroScheme = observer(() => {
  const { shareStore } = useStore()
  return (
    <SharedList
      view="MacroScheme"
      rows={shareStore.macroShareList.map((item) => ({
        ...item,
        name: item.macro.name,
        deviceName: item.macro.deviceType?.name,
        username: item.macro.user?.name,
        time: relativeTime(item.createAt),
        download: () => shareStore.downloadSharedMacro(item),
      }))}
      pageIndex={shareStore.macrosPageindex}
      count={shareStore.macrosPageCount}
      rank={shareStore.macrosPageType}
      load={shareStore.getMacroShareList}
    />
  )
})
