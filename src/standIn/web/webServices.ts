import type { Server } from 'node:http'
import { loadState, saveState } from '../stateFile.ts'
import { type AccountControl, accountService } from './accounts.ts'
import { type WebFault, type WebFaultKind, WebFaults } from './faults.ts'
import { libraryRoutes } from './libraries.ts'
import { pictureRoutes } from './pictures.ts'
import type { Keep } from './route.ts'
import { screenRoutes } from './screens.ts'
import { serveRoutes } from './server.ts'
import { type UpgradeControl, upgradeService } from './upgrades.ts'

/** What the maker does at the servers, and the faults that servers have. */
export interface WebControl extends AccountControl, UpgradeControl {
  /** Makes the next requests fail whose path begins so, as "/upgrade/files" or "/account/login". */
  webFault(path: string, kind: WebFaultKind, options?: Partial<Pick<WebFault, 'times' | 'body'>>): Promise<void>
  /** Forgets the ordered faults and lets stalled answers go on. */
  webMend(): Promise<void>
  /** The paths of the requests that were carried out, oldest first; the list starts anew afterwards. */
  webAsked(): Promise<string[]>
}

export interface WebOptions {
  /** Where the web services keep their records; without it they forget everything. */
  webStateFile?: string
  /** The file that is offered as a newer device service. */
  program?: string
}

/** How many requests are remembered for tests. */
const askedLimit = 1000

/** The stand-in for the maker's web services. Its server takes connections, but doesn't listen by itself. */
export function createWebServices({ webStateFile, program }: WebOptions): { server: Server; control: WebControl } {
  const records = (webStateFile && loadState<Record<string, object>>(webStateFile)) || {}
  let saved = JSON.stringify(records)
  const save = () => {
    const now = JSON.stringify(records)
    if (webStateFile && now !== saved) saveState(webStateFile, records)
    saved = now
  }
  const keep: Keep = (name, first) => {
    records[name] ??= first()
    return records[name] as ReturnType<typeof first>
  }

  const faults = new WebFaults()
  const asked: string[] = []
  const upgrades = upgradeService(keep, save, program)
  const accounts = accountService(keep)
  const routes = {
    ...accounts.routes,
    ...libraryRoutes(keep, accounts.userOf),
    ...pictureRoutes(keep, accounts.userOf),
    ...screenRoutes,
    ...upgrades.routes,
  }
  return {
    server: serveRoutes(routes, faults, (path) => {
      if (asked.push(path) > askedLimit) asked.shift()
      save()
    }),
    control: {
      ...accounts.control,
      ...upgrades.control,
      webFault: async (path, kind, options) => faults.order({ path, kind, times: 1, ...options }),
      webMend: async () => faults.mend(),
      webAsked: async () => asked.splice(0),
    },
  }
}
