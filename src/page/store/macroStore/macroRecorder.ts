import { type ConfigMacro, MAX_MACRO_DELAY, type MacroEvent } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'
import { cleanTime, getMacroEvents } from './macroEvents.ts'

const MAX_MOVE = 127
const KEY_EVENTS = ['keydown', 'keyup'] as const
const MOUSE_EVENTS = ['mousedown', 'mouseup'] as const

const isInTextField = ({ target }: Event): boolean =>
  target instanceof HTMLElement && target.closest('input, textarea, [contenteditable]') !== null

/** Records the window's keys and buttons into the list of macro events that is being edited. */
export class MacroRecorder extends BaseStore {
  currentRecMacroArr: MacroEvent[] = []
  /** The key or button captured last; 0 when there is none. */
  currentSingleValue = 0
  /** The last list offered was too long for the device. */
  isFull = false
  recodingState: 'stop' | 'recording' | 'singleRecording' = 'stop'
  macroType: ConfigMacro['macroType'] = 'touch_repeat'
  repeatTimes = 1
  /** Milliseconds that take the place of each recorded delay. */
  recordTimes = 1
  isSetRecordTime = false
  /** The time since the last recorded event; the window's repeats of a held key are none. */
  #delay = 0

  setMacroType = this.setter('macroType')
  setRepeatTimes = this.setter('repeatTimes')
  setRecordTimes = this.setter('recordTimes')
  setIsSetRecordTime = this.setter('isSetRecordTime')

  /** True, with a word to the user, while a recording runs. */
  checkIsRec = (): boolean => {
    const recording = this.recodingState === 'recording'
    if (recording) storeRegistry.toastStore.setInfo(res.text.请先停止录制())
    return recording
  }

  starHook = (): void => {
    if (this.isFull) this.alertIsFull()
    if (this.isFull || this.recodingState === 'recording') return
    this.stoptHook()
    this.recodingState = 'recording'
    this.#listen(this.recEvent, [...KEY_EVENTS, ...MOUSE_EVENTS])
  }

  /** Captures single keys for a field, without touching the list. */
  startSingleHook = (): void => {
    if (this.recodingState === 'singleRecording') return
    this.stoptHook()
    this.recodingState = 'singleRecording'
    this.currentSingleValue = 0
    this.#listen(this.recSingleEvent, [...KEY_EVENTS, ...MOUSE_EVENTS])
  }

  stoptHook = (): void => {
    this.recodingState = 'stop'
    this.#unlisten([...KEY_EVENTS, ...MOUSE_EVENTS])
    this.#delay = 0
    cleanTime()
  }

  /** Keeps the clicks on the page's own buttons out of the recording; `startMouseEvent` ends that. */
  stopMouseEvent = (): void => this.#unlisten(MOUSE_EVENTS)

  startMouseEvent = (): void => {
    if (this.recodingState === 'recording') this.#listen(this.recEvent, MOUSE_EVENTS)
    if (this.recodingState === 'singleRecording') this.#listen(this.recSingleEvent, MOUSE_EVENTS)
  }

  recEvent = (event: KeyboardEvent | MouseEvent): void => {
    // A recorded shortcut is not for the browser.
    if (event.type === 'keydown' && !isInTextField(event)) event.preventDefault()
    const events = getMacroEvents(event)
    const action = events.at(-1)
    const last = this.currentRecMacroArr.at(-1)
    const isUnknown = action?.type === 'keyboard' && !action.value
    const isRepeat =
      events.length > 1 &&
      action?.type === 'keyboard' &&
      action.action === 'down' &&
      last?.type === 'keyboard' &&
      last.action === 'down' &&
      last.value === action.value
    if (isUnknown) storeRegistry.toastStore.setErr(res.text.该键无法录制宏())
    for (const item of events) {
      if (item.type === 'delay') this.#delay += item.value ?? 0
      else if (!isUnknown && !isRepeat) this.#record(item)
    }
  }

  #record(action: MacroEvent): void {
    // A macro begins with a key.
    if (this.#delay && this.currentRecMacroArr.length) {
      const value = this.isSetRecordTime ? this.recordTimes : this.#delay
      this.addEvent({ type: 'delay', value: Math.min(MAX_MACRO_DELAY, value) })
    }
    this.#delay = 0
    this.addEvent(action)
  }

  recSingleEvent = (event: KeyboardEvent | MouseEvent): void => {
    const action = getMacroEvents(event).at(-1)
    if (action) this.currentSingleValue = action.value ?? 0
  }

  cleanSingleValue = (): void => {
    this.currentSingleValue = 0
  }

  /** Takes the list if it fits into the device's macro memory. */
  setCurrentRecMacroArr = (list: MacroEvent[]): void => {
    const device = storeRegistry.deviceStore.currentDev
    this.isFull = !device || device.checkMacroLenthIsFull(list)
    if (this.isFull) this.alertIsFull()
    else this.currentRecMacroArr = [...list]
  }

  addEvent = (event: MacroEvent, position = this.currentRecMacroArr.length): void => {
    if (this.checkMacro(event)) this.setCurrentRecMacroArr(this.currentRecMacroArr.toSpliced(position, 0, event))
  }

  changeEvent = (position: number, event: MacroEvent): void => {
    if (this.checkMacro(event)) this.setCurrentRecMacroArr(this.currentRecMacroArr.toSpliced(position, 1, event))
  }

  delEvent = (position: number): void => this.showList(this.currentRecMacroArr.toSpliced(position, 1))

  /** Takes a list also when it is too long, and tells the user then: it can only become shorter. */
  protected showList(list: MacroEvent[]): void {
    this.currentRecMacroArr = list
    this.setCurrentRecMacroArr(list)
  }

  checkMacro = ({ type, value = 0, dx = 0, dy = 0 }: MacroEvent): boolean => {
    const { toastStore } = storeRegistry
    const isOutside = type === 'mouse_move' && Math.max(Math.abs(dx), Math.abs(dy)) > MAX_MOVE
    const isNegative = type === 'delay' && value < 0
    if (isOutside) toastStore.setInfo(res.text.坐标值范围应在())
    if (isNegative) toastStore.setInfo(res.text.延时应该大于0())
    return !isOutside && !isNegative
  }

  alertIsFull = (): void => {
    const { toastStore } = storeRegistry
    const text = res.text.宏已录满()
    if (toastStore.errMsg !== text) toastStore.setInfo(text)
  }

  #listen(listener: (event: KeyboardEvent | MouseEvent) => void, types: readonly (keyof DocumentEventMap)[]): void {
    for (const type of types) document.addEventListener(type, listener as EventListener)
  }

  #unlisten(types: readonly (keyof DocumentEventMap)[]): void {
    for (const type of types) {
      document.removeEventListener(type, this.recEvent as EventListener)
      document.removeEventListener(type, this.recSingleEvent as EventListener)
    }
  }
}
