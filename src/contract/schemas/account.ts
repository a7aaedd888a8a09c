import * as z from 'zod'
import { count, id, listed, pageCount, prose, sieve, word } from './parts.ts'
import { configContent, macroContent } from './profile.ts'

const PER_PAGE = 10
/** More than a user's library ever holds. */
const MOST_KEPT = 10_000

const textIn = (values: unknown[]) => values.find((value) => typeof value === 'string')

/** Every reply of the account server. */
export const accountReply = z.object({
  /** 0, or anything else for a refusal. */
  errCode: z.unknown().optional(),
  /** A text, or a record that holds one. */
  errMsg: z
    .union([
      z.string(),
      z.looseObject({}).transform(({ message, ...more }) => textIn([message, ...Object.values(more)])),
    ])
    .optional()
    .catch(undefined),
  data: z.unknown().optional(),
})

export const login = z.object({
  user: z.object({
    id,
    name: prose,
    gender: prose.default('male'),
    email: prose,
    company: prose,
    deviceTypes: sieve(z.object({ id, vid: word, pid: word }), MOST_KEPT),
  }),
})

/** The mark may come as a number. */
const ownItem = { serverId: id, deviceType: z.object({ id }), isShared: z.unknown().optional().transform(Boolean) }

export const backup = z.object({
  configs: sieve(configContent.extend(ownItem), MOST_KEPT),
  macros: sieve(macroContent.extend(ownItem), MOST_KEPT),
})

const serverIds = z
  .array(z.object({ localId: id, serverId: id }))
  .max(MOST_KEPT)
  .default([])

export const uploadReceipt = z.object({ configServerIdArr: serverIds, macroServerIdArr: serverIds })

/** Absent when the item was shared before. */
export const shareReceipt = z.object({ server_id: id }).optional()

/** What is only shown, and doesn't fit, costs no item. */
const sharer = {
  user: z.object({ name: prose }).optional().catch(undefined),
  deviceType: z
    .object({
      id,
      name: prose.optional(),
      displayName: prose.optional(),
      layout: z
        .object({ light: z.object({ isRgb: z.boolean() }) })
        .optional()
        .catch(undefined),
    })
    .optional(),
}

const sharedItem = z.object({
  id,
  describe: prose.default(''),
  downloadTimes: count.default(0),
  /** Milliseconds. */
  createAt: z.string().transform(Date.parse).pipe(count).optional().catch(undefined),
})

/** A mouse without any sensor level would not move. */
const moves = ({ dpi }: { dpi?: number[] }) => dpi?.some(Boolean) ?? true

export const sharedConfig = sharedItem.extend({ config: configContent.extend(sharer).refine(moves) })
export const sharedMacro = sharedItem.extend({ macro: macroContent.extend(sharer) })

export const sharedConfigList = z
  .object({ configs: listed(sharedConfig, ({ id }) => id), configsCount: pageCount(PER_PAGE) })
  .transform(({ configs, configsCount }) => ({ list: configs, pageCount: configsCount }))

export const sharedMacroList = z
  .object({ macros: listed(sharedMacro, ({ id }) => id), macrosCount: pageCount(PER_PAGE) })
  .transform(({ macros, macrosCount }) => ({ list: macros, pageCount: macrosCount }))
