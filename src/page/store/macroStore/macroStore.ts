import type { ConfigMacro, MacroEvent, MacroRecord } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { type MacroFolder, mergeDelays } from '../../sdk/DBService/macros.ts'
import { storeRegistry } from '../registry.ts'
import { MacroRecorder } from './macroRecorder.ts'

/** After a last key, so that the device sees its release. */
const END_DELAY: MacroEvent = { type: 'delay', value: 10 }

/** The prefix with the lowest number from 1 that no name has. */
export function newDefaultName(names: string[], prefix: string): string {
  const taken = new Set(names.filter((name) => name.includes(prefix)).map((name) => Number(name.split(prefix)[1])))
  let number = 1
  while (taken.has(number)) number += 1
  return `${prefix}${number}`
}

/** Whether some key or button is pressed and never let go. */
function isKeyLeftDown(list: MacroEvent[]): boolean {
  const lastActions = new Map<number | undefined, MacroEvent['action']>()
  for (const { type, value, action } of list) {
    if (type === 'keyboard' || type === 'mouse_button') lastActions.set(value, action)
  }
  return [...lastActions.values()].includes('down')
}

const macrosIn = ({ macros, folders }: MacroFolder): MacroRecord[] => [...macros, ...folders.flatMap(macrosIn)]

/** The folder's id under another name. */
export const renamedId = (folder: MacroFolder, name: string): string =>
  `${folder.id.slice(0, folder.id.lastIndexOf(folder.name))}${name}/`

/** The library of stored macros, as a tree of folders, and the one being edited. */
export class MacroStore extends MacroRecorder {
  macroList: MacroFolder = DBService.macrosToFolder([])
  currentSelectMacro: MacroRecord | undefined = undefined
  #savings = 0

  constructor() {
    super()
    this.observeFields()
  }

  refreshMacroList = async (): Promise<void> => {
    const savings = this.#savings
    const macros = await this.doQuietly(DBService.getMacros)
    // A saving that began meanwhile is newer, and reads the list again itself.
    if (!macros || savings !== this.#savings) return
    this.macroList = DBService.macrosToFolder(macros)
    // An upload or a share changes the owner and the marks of its row.
    const selected = this.currentSelectMacro
    const row = macros.find(({ localId }) => localId === selected?.localId)
    if (selected && row) this.currentSelectMacro = { ...row, value: selected.value }
  }

  /** Shows a macro in the editor. One that is too long for this device can be shortened there. */
  setCurrentSelectMacro = (macro?: MacroRecord): void => {
    if (this.checkIsRec()) return
    this.currentSelectMacro = macro
    this.repeatTimes = macro?.value.repeatCount ?? 1
    this.macroType = macro?.value.macroType ?? 'touch_repeat'
    if (!macro) return
    this.showList(macro.value.macro)
  }

  newMacro = async (
    { id, macros }: MacroFolder,
    events = this.currentSelectMacro ? [] : this.currentRecMacroArr,
  ): Promise<void> => {
    if (this.checkIsRec()) return
    const name = newDefaultName(
      macros.map((macro) => macro.name),
      res.text.新的宏_(),
    )
    await this.#create(id, name, events, this.repeatTimes)
  }

  newFolder = async ({ id, folders }: MacroFolder): Promise<void> => {
    if (this.checkIsRec()) return
    const name = newDefaultName(
      folders.map((folder) => folder.name),
      res.text.新建文件夹_(),
    )
    await this.#create(`${id}${name}/`, `${res.text.新的宏_()}1`, [], 1)
  }

  renameMacro = async (macro: MacroRecord, name: string): Promise<void> => {
    if (this.checkIsRec() || !this.checkName(name)) return
    await this.#save([{ ...macro, name }])
  }

  renameFolder = async (folder: MacroFolder, name: string): Promise<void> => {
    if (this.checkIsRec() || !this.checkName(name)) return
    const path = renamedId(folder, name)
    const moved = macrosIn(folder).map((macro) => ({
      ...macro,
      category: `${path}${(macro.category ?? '').slice(folder.id.length)}`,
    }))
    this.clearEditor()
    await this.#save(moved)
  }

  deleteMacro = (macro: MacroRecord): Promise<void> => this.#delete([macro])

  deleteFolder = (folder: MacroFolder): Promise<void> => this.#delete(macrosIn(folder))

  /** True for a name that a macro or folder can have; tells the user what is wrong with another. */
  checkName = (name: string): boolean => {
    const { 名称不可为空, 名称不可大于20个字符, 名称不可全部为空, 名称不可包含特殊字符 } = res.text
    const rules: [isWrong: boolean, text: () => string][] = [
      [name === '', 名称不可为空],
      [name.length > 20, 名称不可大于20个字符],
      [name.trim() === '', 名称不可全部为空],
      [/[/*]/.test(name), 名称不可包含特殊字符],
    ]
    const broken = rules.find(([isWrong]) => isWrong)
    if (broken) storeRegistry.toastStore.setInfo(broken[1]())
    return !broken
  }

  /** Saves what the editor holds; a list that can't be played is refused. */
  uiSaveMacro = async (): Promise<void> => {
    const { toastStore } = storeRegistry
    const list = this.currentRecMacroArr
    if (isKeyLeftDown(list)) return toastStore.setErr(res.text.宏按键未抬起())
    if (list[0]?.type === 'delay') return toastStore.setErr(res.text.首位必须是按键())
    if (this.macroType !== 'repeat_times') this.repeatTimes = 1
    await this.saveMacro()
  }

  /** A list without a row is stored with its new one: by a second step the user may have selected another macro. */
  saveMacro = async (): Promise<void> => {
    this.stopHook()
    const { currentRecMacroArr: list, macroType, repeatTimes: repeatCount, currentSelectMacro: selected } = this
    const macro = mergeDelays(list.at(-1)?.type === 'keyboard' ? [...list, END_DELAY] : list)
    if (!selected) return this.newMacro(this.macroList, macro)
    this.currentRecMacroArr = macro
    await this.#save([{ ...selected, value: { ...selected.value, macro, macroType, repeatCount } }])
  }

  /** A field saves as the pointer goes down elsewhere. No loading layer takes that click, and it finds all changed. */
  async #save(edited: MacroRecord[]): Promise<void> {
    const latest = (macro: MacroRecord) => edited.find(({ localId }) => localId === macro.localId) ?? macro
    this.currentSelectMacro &&= latest(this.currentSelectMacro)
    this.macroList = DBService.macrosToFolder(macrosIn(this.macroList).map(latest))
    this.#savings += 1
    await this.doQuietly(() => DBService.saveMacros(edited))
    await this.refreshMacroList()
  }

  async #create(category: string, name: string, macro: MacroEvent[], repeatCount: number): Promise<void> {
    const value: ConfigMacro = { original: 0, type: 'ConfigMacro', macro, macroType: this.macroType, repeatCount }
    // The library leaves out what has no model.
    const deviceType = storeRegistry.deviceStore.currentDev?.deviceType
    const fresh = { name, category, value, deviceType, isShared: false, hasUpload: false, needDelete: false }
    const [saved] = (await this.doAsync(() => DBService.saveMacro(fresh))) ?? []
    if (!saved) return
    this.setCurrentSelectMacro(saved)
    await this.refreshMacroList()
  }

  async #delete(macros: MacroRecord[]): Promise<void> {
    if (this.checkIsRec()) return
    const selected = this.currentSelectMacro
    if (macros.some(({ localId }) => localId === selected?.localId)) this.clearEditor()
    await this.deleteRow(async () => {
      await this.doAsync(() => DBService.deleteMacros(macros))
      await this.refreshMacroList()
    })
  }

  clearEditor(): void {
    this.currentSelectMacro = undefined
    this.currentRecMacroArr = []
    this.isFull = false
  }
}
