import type { RankType, SharedConfig, SharedMacro } from '../../../../contract/cloud.ts'
import { res } from '../../../res/index.ts'
import type { PagedList } from '../../../store/pagedList.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { ListFrame } from './ListFrame.tsx'
import { relativeTime } from './relativeTime.ts'

type Shared = SharedConfig | SharedMacro

interface SharedListProps<Item, Query> {
  view: string
  source: PagedList<Item, RankType, Query>
  download: (item: Item) => void
}

const recordOf = (item: Shared) => ('config' in item ? item.config : item.macro)
const deviceOf = (item: Shared) =>
  'config' in item ? item.config.deviceType?.displayName : item.macro.deviceType?.name

/** What users have shared, ranked by downloads or by age. */
const SharedList = <Item extends Shared, Query>({ view, source, download }: SharedListProps<Item, Query>) => (
  <ListFrame
    view={view}
    source={source}
    orders={[
      ['count', '最热'],
      ['time', '最新'],
    ]}
    idOf={({ id }) => id}
    columns={[
      ['文件名称', (item) => recordOf(item).name],
      ['文件描述', ({ describe }) => describe, 220],
      ['设备名称', deviceOf],
      ['用户名', (item) => recordOf(item).user?.name, 90],
      ['时间', ({ createAt }) => relativeTime(createAt), 120],
      ['下载量', ({ downloadTimes }) => downloadTimes, 80],
      [
        '下载',
        (item) => (
          <wq.Button relative w={106} h={24} mode="下载" text={res.text.下载()} clickHandle={() => download(item)} />
        ),
        110,
      ],
    ]}
  />
)

/** Profiles of all users. */
export function ConfigScheme() {
  const { configs, downloadSharedConfig } = useStore().shareStore
  return <SharedList view="ConfigScheme" source={configs} download={downloadSharedConfig} />
}

/** Macros of all users. */
export function MacroScheme() {
  const { macros, downloadSharedMacro } = useStore().shareStore
  return <SharedList view="MacroScheme" source={macros} download={downloadSharedMacro} />
}
