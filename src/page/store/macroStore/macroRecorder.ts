import { type ConfigMacro, MAX_MACRO_DELAY, MAX_MOVE, type MacroEvent, MouseKey } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'
import { type InputEvent, isDeadKey, overhear, PRINT_SCREEN, strokeOf, swallow } from './macroEvents.ts'

/** After an accent, their release is hidden as its own is. */
const HIDDEN_AFTER_ACCENT = ['Backspace', 'Enter', 'NumpadEnter', 'CapsLock']

/** The press that works a button: with Ctrl or Alt the browser takes it for none. */
const isEnterAlone = (event: InputEvent): boolean =>
  event.type === 'keydown' &&
  'key' in event &&
  event.key === 'Enter' &&
  !(event.repeat || event.ctrlKey || event.altKey || event.shiftKey || event.metaKey)

/** Records the window's keys and buttons into the list of macro events that is being edited. */
export class MacroRecorder extends BaseStore {
  currentRecMacroArr: MacroEvent[] = []
  /** The last list offered was too long for the device. */
  isFull = false
  recordingState: 'stop' | 'recording' = 'stop'
  macroType: ConfigMacro['macroType'] = 'touch_repeat'
  repeatTimes = 1
  /** Milliseconds that take the place of each recorded delay. */
  recordTimes = 1
  isSetRecordTime = false
  #running: AbortController | undefined
  /** What was pressed in this recording and is still down, a key with the browser's name for it. */
  readonly #held = new Map<number, string | undefined>()
  /** A dead key waits for its letter. */
  #missesReleases = false
  /** Begun by a key: Enter on the button ends it, as nothing else would for whoever has no pointer. */
  #isByKey = false
  /** When this recording took its last event. */
  #lastTime: number | undefined

  setMacroType = this.setter('macroType')
  setRepeatTimes = this.setter('repeatTimes')
  setRecordTimes = this.setter('recordTimes')
  setIsSetRecordTime = this.setter('isSetRecordTime')

  /** True, with a word to the user, while a recording runs. */
  checkIsRec = (tell: 'setInfo' | 'setErr' = 'setInfo'): boolean => {
    const recording = this.recordingState === 'recording'
    if (recording) storeRegistry.toastStore[tell](res.text.请先停止录制())
    return recording
  }

  /** A click on what `isControl` names works the recorder, and is no part of the recording. */
  startHook = (isControl: (target: EventTarget | null) => boolean = () => false, isByKey = false): void => {
    if (this.isFull) this.alertIsFull()
    if (this.isFull || this.recordingState === 'recording') return
    this.recordingState = 'recording'
    this.#isByKey = isByKey
    this.#running = new AbortController()
    const { signal } = this.#running
    overhear(
      ['keydown', 'keyup', 'mousedown', 'mouseup'],
      (event) => this.#hear(event, isControl(event.target)),
      signal,
    )
    overhear(['contextmenu'], swallow, signal)
  }

  stopHook = (): void => {
    this.recordingState = 'stop'
    this.#running?.abort()
    this.#held.clear()
    this.#missesReleases = false
    this.#lastTime = undefined
  }

  #hear(event: InputEvent, isOnControl: boolean): void {
    const stroke = strokeOf(event)
    const { type, action, value } = stroke
    const isEnd = this.#isByKey && isOnControl && !event.defaultPrevented && isEnterAlone(event)
    // What is recorded is for nobody else; only the left button goes on working the page.
    if (value !== MouseKey.Left && !isEnd) swallow(event)
    const isRepeated = 'repeat' in event && event.repeat
    if (this.#missesReleases && !isRepeated) this.#recordMissedReleases(event)
    if (this.recordingState === 'stop' || isEnd) return

    if (action === 'up') {
      if (this.#held.delete(value)) this.#record([stroke], event)
      else if (value === PRINT_SCREEN) this.#record([{ ...stroke, action: 'down' }, this.#pause(1), stroke], event)
      return
    }
    if (type === 'keyboard' && !value) storeRegistry.toastStore.setErr(res.text.该键无法录制宏())
    if (!value || isRepeated || this.#held.has(value) || (type === 'mouse_button' && isOnControl)) return
    this.#held.set(value, 'key' in event ? event.key : undefined)
    this.#record([stroke], event)
    if (isDeadKey(event)) this.#recordMissedReleases(event)
  }

  /** An event tells which modifiers are still down; every other key counts as let go. */
  #recordMissedReleases(event: InputEvent): void {
    const isHidden = isDeadKey(event) || ('key' in event && HIDDEN_AFTER_ACCENT.includes(event.code))
    const isLetter = 'key' in event && !isHidden && !event.getModifierState(event.key)
    this.#missesReleases = !isLetter
    for (const [value, name] of this.#held) {
      // Of Caps Lock it tells whether it is on.
      if (name === undefined || (name !== 'CapsLock' && event.getModifierState(name))) continue
      this.#held.delete(value)
      this.#record([{ type: 'keyboard', action: 'up', value }], event, 1)
    }
  }

  #pause(measured: number): MacroEvent {
    return { type: 'delay', value: Math.min(MAX_MACRO_DELAY, this.isSetRecordTime ? this.recordTimes : measured) }
  }

  #record(events: MacroEvent[], { timeStamp }: InputEvent, leastPause = 0): void {
    const now = Math.floor(timeStamp)
    const passed = Math.max(leastPause, now - (this.#lastTime ?? now))
    this.#lastTime = now
    if (!this.addEvents(passed ? [this.#pause(passed), ...events] : events)) this.stopHook()
  }

  /** Takes the list if it fits into the device's macro memory. */
  setCurrentRecMacroArr = (list: MacroEvent[]): boolean => {
    const device = storeRegistry.deviceStore.currentDev
    this.isFull = !device || device.checkMacroLengthIsFull(list)
    if (this.isFull) this.alertIsFull()
    else this.currentRecMacroArr = [...list]
    return !this.isFull
  }

  /** Takes all of the events, or none. */
  addEvents = (events: MacroEvent[], position = this.currentRecMacroArr.length): boolean =>
    events.every(this.checkMacro) &&
    this.setCurrentRecMacroArr(this.currentRecMacroArr.toSpliced(position, 0, ...events))

  changeEvent = (position: number, event: MacroEvent): boolean =>
    this.checkMacro(event) && this.setCurrentRecMacroArr(this.currentRecMacroArr.toSpliced(position, 1, event))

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
}
