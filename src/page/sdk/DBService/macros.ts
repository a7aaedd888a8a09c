import { MAX_MACRO_DELAY, type MacroEvent, type MacroRecord } from '../../../contract/profile.ts'
import { desktop, startInfo } from '../../desktop.ts'
import { inTurn } from '../../utils/inTurn.ts'
import { getCurrentUser } from '../webService.ts'

/** A node of the macro library, built from the macros' paths: a folder exists as long as a macro lies in it. */
export interface MacroFolder {
  /** The folder's path with a trailing "/". */
  id: string
  name: string
  macros: MacroRecord[]
  folders: MacroFolder[]
}

/** Reads and writes keep their order: a saving that a deletion overtook would bring the macro back. */
const LIBRARY = 'macro library'

export const getMacros = (): Promise<MacroRecord[]> =>
  inTurn(LIBRARY, async () => {
    const user = await getCurrentUser()
    return desktop().database.getMacros({ company: startInfo().kCompany, userId: user?.id })
  })

export function macrosToFolder(macros: MacroRecord[]): MacroFolder {
  const root: MacroFolder = { id: '/', name: 'root', macros: [], folders: [] }
  for (const macro of macros) {
    let node = root
    for (const name of (macro.category ?? '').split('/').filter(Boolean)) {
      let folder = node.folders.find((child) => child.name === name)
      if (!folder) {
        folder = { id: `${node.id}${name}/`, name, macros: [], folders: [] }
        node.folders.push(folder)
      }
      node = folder
    }
    node.macros.push(macro)
  }
  return root
}

/** Makes one delay of several in a row. One that would do nothing stays only at the end. */
export function mergeDelays(events: MacroEvent[]): MacroEvent[] {
  const merged: MacroEvent[] = []
  let pending: MacroEvent | undefined
  for (const event of events) {
    if (event.type === 'delay') {
      const sum = (pending?.value ?? 0) + (event.value ?? 0)
      pending = { ...event, value: Math.min(MAX_MACRO_DELAY, sum) }
      continue
    }
    if (pending?.value) merged.push(pending)
    pending = undefined
    merged.push(event)
  }
  return pending ? [...merged, pending] : merged
}

export const saveMacros = (macros: MacroRecord[]): Promise<MacroRecord[]> =>
  inTurn(LIBRARY, async () => {
    const user = await getCurrentUser()
    return desktop().database.saveMacros(
      macros.map((macro) => ({
        ...macro,
        user,
        hasUpload: false,
        value: { ...macro.value, macro: mergeDelays(macro.value.macro) },
      })),
    )
  })

export const saveMacro = (macro: MacroRecord): Promise<MacroRecord[]> => saveMacros([macro])

/** The rows stay until the next upload has told the server. */
export async function deleteMacros(macros: MacroRecord[]): Promise<void> {
  const deleted = macros.map((macro) => ({ ...macro, needDelete: true, hasUpload: false }))
  await inTurn(LIBRARY, () => desktop().database.saveMacros(deleted))
}
