import type { KeyboardOption, MouseParam, SleepKeyTime } from '../../sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { storeRegistry } from '../registry.ts'
import { Screens } from './screens.ts'

const NO_OPTION: KeyboardOption = {
  winKeyLockControl: false,
  system: false,
  wasdKeyAndArrowKeyExchange: false,
  ledOff: false,
  sLedOff: false,
  keyboardMode: false,
  keyboardLockControl: false,
  keyboardFnKeyMatrix: false,
  powerSaveMode: false,
}

/** The settings of a mouse and the switches of a keyboard. */
export class Options extends Screens {
  setDpi = async (dpi: number[]): Promise<void> => {
    if (await this.onMouse((mouse) => mouse.setDPI(dpi))) await this.keep({ dpi })
  }

  setDpiColor = async (colours: number[]): Promise<void> => {
    if (await this.onMouse((mouse) => mouse.setDpiColor(colours))) this.dpiColorArr = colours
  }

  setMouseParam = async (param: MouseParam): Promise<void> => {
    if (await this.onMouse((mouse) => mouse.setMousePARAM(param))) this.mouseParam = param
  }

  /** Reads what a mouse keeps outside its profiles. */
  getMouseParam = async (): Promise<void> => {
    this.mouseParam = await this.onMouse((mouse) => mouse.getMousePARAM())
    this.dpiColorArr = (await this.onMouse((mouse) => mouse.getDpiColor())) ?? []
  }

  setReportRate = async (reportRate: number): Promise<void> => {
    if (await this.onDevice((device) => device.setReportRate(reportRate))) await this.keep({ reportRate })
  }

  /** Reads the keyboard's switches; its lights go by the power-save mode. */
  getKeyboardOption = async (): Promise<void> => {
    const option = await this.besideKeyboard((keyboard) => keyboard.getKeyboardOption())
    this.keyboardOption = option ?? this.keyboardOption
    await (this.blockSetLight ? this.stopLight() : this.startLight())
  }

  setKeyboardOption = async (powerSaveMode: boolean): Promise<void> => {
    const option = { ...NO_OPTION, ...this.keyboardOption, powerSaveMode }
    if (await this.onKeyboard((keyboard) => keyboard.setKeyboardOption(option))) this.keyboardOption = option
  }

  setDeBounce = async (value: number): Promise<void> => {
    const accepted = await this.onDevice((device) => device.setDeBounce(value))
    if (accepted) storeRegistry.otherStore.setCurrentOtherKey(value, 'deBounce')
  }

  getDeBounce = async (): Promise<void> => {
    const value = await this.onKeyboard((keyboard) => keyboard.getDeBounce())
    storeRegistry.otherStore.setCurrentOtherKey(value, 'deBounce')
  }

  setSleepTime = async (times: SleepKeyTime): Promise<void> => {
    const accepted = await this.onKeyboard((keyboard) => keyboard.setSleepKeyTime(times))
    if (accepted) storeRegistry.otherStore.setCurrentOtherKey(times, 'sleep')
  }

  getSleepTime = async (): Promise<void> => {
    const times = await this.onKeyboard((keyboard) => keyboard.getSleepKeyTime())
    storeRegistry.otherStore.setCurrentOtherKey(times, 'sleep')
  }

  /** Takes the state that is shown and goes over to the other one. */
  setAutoOsen = async (shown: boolean): Promise<void> => {
    if (await this.onKeyboard((keyboard) => keyboard.setAutoOsen(!shown))) this.isAuto = !shown
  }

  getAutoOsen = async (): Promise<void> => {
    this.isAuto = (await this.onKeyboard((keyboard) => keyboard.getAutoOsen())) ?? this.isAuto
  }
}
