import type { RankType } from '../../contract/cloud.ts'
import type { ConfigRecord, MacroRecord } from '../../contract/profile.ts'
import { simulatedPaths } from '../../contract/simulation.ts'
import { agreed, asUser, FIRST_ID, type User, type UserOf } from './accounts.ts'
import { firstShares } from './firstShares.ts'
import type { Keep, Routes } from './route.ts'

type Kind = 'config' | 'macro'
type Item = ConfigRecord | MacroRecord

interface Share {
  /** That of the sharer's item. */
  id: number
  describe: string
  downloadTimes: number
  createAt: string
  item: Item
}

interface Upload {
  configs: Item[]
  macros: Item[]
  needDeleteConfigIds: number[]
  needDeleteMacroIds: number[]
}

interface ListQuery {
  rankType: RankType
  page: number
  deviceGroup?: string
  deviceType?: string
}

const perPage = 10

/** The profiles and macros that the account server keeps for each user, and those that users share. */
export function libraryRoutes(keep: Keep, userOf: UserOf): Routes {
  const records = keep('libraries', () => ({
    lastId: FIRST_ID,
    kept: { config: [] as Item[], macro: [] as Item[] },
    shares: firstShares() as Record<Kind, Share[]>,
  }))
  const { kept, shares } = records

  /** An item that the user has under its id is replaced; any other gets a new id. */
  function store(kind: Kind, user: User, item: Item): Item & { serverId: number } {
    const place = kept[kind].findIndex((own) => own.user?.id === user.id && own.serverId === item.serverId)
    const serverId = kept[kind][place]?.serverId ?? ++records.lastId
    // Nobody else is told more of the owner.
    const stored = { ...item, serverId, user: { id: user.id, name: user.name } as User }
    kept[kind][place < 0 ? kept[kind].length : place] = stored
    return stored
  }

  function upload(kind: Kind, user: User, items: Item[], deleted: number[]) {
    kept[kind] = kept[kind].filter((own) => own.user?.id !== user.id || !deleted.includes(own.serverId ?? 0))
    return items.map((item) => ({ localId: item.localId, serverId: store(kind, user, item).serverId }))
  }

  const post = `POST ${simulatedPaths.account}`
  const sharing = (kind: Kind): Routes => ({
    [`${post}/share_${kind}`]: asUser(userOf, (user, body: Record<Kind, Item> & { describe: string }) => {
      const { describe } = body
      const item = store(kind, user, body[kind])
      const earlier = shares[kind].find(({ id }) => id === item.serverId)
      if (earlier) Object.assign(earlier, { describe, item })
      else shares[kind].push({ id: item.serverId, describe, downloadTimes: 0, createAt: new Date().toJSON(), item })
      return agreed(earlier ? undefined : { server_id: item.serverId })
    }),
    [`${post}/shared_${kind}_list`]({ json }) {
      const { rankType, page, deviceGroup, deviceType } = json<ListQuery>()
      const found = shares[kind]
        .filter(
          ({ item: { deviceType: model } }) =>
            !deviceType || (model?.type === deviceType && model.group === deviceGroup),
        )
        .toReversed()
      if (rankType === 'count') found.sort((a, b) => b.downloadTimes - a.downloadTimes)
      const shown = found.slice(page * perPage, (page + 1) * perPage)
      return agreed({
        [`${kind}s`]: shown.map(({ item, ...share }) => ({ ...share, [kind]: item })),
        [`${kind}sCount`]: found.length,
      })
    },
    [`${post}/download_${kind}`]({ json }) {
      const share = shares[kind].find(({ id }) => id === json<{ sharedId: number }>().sharedId)
      if (share) share.downloadTimes++
      return agreed()
    },
  })

  return {
    ...sharing('config'),
    ...sharing('macro'),
    [`${post}/upload_configs`]: asUser(userOf, (user, body: Upload) =>
      agreed({
        configServerIdArr: upload('config', user, body.configs, body.needDeleteConfigIds),
        macroServerIdArr: upload('macro', user, body.macros, body.needDeleteMacroIds),
      }),
    ),
    [`${post}/download_configs`]: asUser(userOf, ({ id }) => {
      const own = (kind: Kind) => kept[kind].filter(({ user }) => user?.id === id)
      return agreed({ configs: own('config'), macros: own('macro') })
    }),
  }
}
