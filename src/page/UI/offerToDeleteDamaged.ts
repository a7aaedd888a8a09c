import { desktop } from '../desktop.ts'
import { res } from '../res/index.ts'
import { showError } from '../store/baseStore.ts'
import { askInPopUp } from './utils/askInPopUp.tsx'

const MOST_NAMED = 5

/** Tells of the stored profiles and macros that can't be read. No list shows them, so they are deleted here. */
export async function offerToDeleteDamaged(): Promise<void> {
  const { database } = desktop()
  const rows = await database.getDamagedRows()
  if (rows.length === 0) return
  const names = rows.slice(0, MOST_NAMED).map(({ name }) => `"${name}"`)
  askInPopUp({
    title: res.text.删除(),
    text: `${res.text.以下配置或宏已损坏是否删除()} ${[...names, ...(rows.length > MOST_NAMED ? ['…'] : [])].join(', ')}`,
    act: () => database.deleteDamagedRows(rows).catch(showError),
  })
}
