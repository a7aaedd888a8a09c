import { BOARDS } from '../../../../../catalogue/boards/boards.ts'
import type { KeyMatrixEntry } from '../../../../../catalogue/keyValue.ts'
import { CheckSumType } from '../../../../../contract/driver.ts'
import { sleep } from '../../../../utils/timeFunc.ts'
import { behindHeader } from '../../usb/report.ts'
import type { KeyAction } from '../codec/keyEntry.ts'
import { MACRO_LENGTH } from '../codec/macroBuffer.ts'
import { decodeMouseEntry, encodeMouseEntry, mouseButtons } from '../codec/mouseEntry.ts'
import {
  decodeDpi,
  decodeSensor,
  decodeStageColours,
  encodeDpi,
  encodeSensor,
  encodeStageColours,
} from '../codec/mouseSettings.ts'
import { FEA, PAGED, readId, secondNumbering } from '../codec/numbering.ts'
import { matrixPages, type PageTraits } from '../codec/pagedReports.ts'
import type { MouseDevice, MouseParam } from '../DeviceInterface.ts'
import { InputDevice, type WriteTraits } from '../inputDevice.ts'
import { mouseLights } from '../lights/mouse.ts'
import { sendLaterMusic } from '../music.ts'
import { readPages, writePages } from '../pageTransfers.ts'

const { BIT7, BIT8 } = CheckSumType

const DPI = 0x0a
const SENSOR = 0x13
const STAGE_COLOURS = 0x14

/** Milliseconds that the mouse needs to store something long. */
const STORING = 500

const BUTTON_PAGES: PageTraits = { checkByte: true, check: BIT7, pause: STORING }

const buttons = mouseButtons(BOARDS.mouse.matrix)

export class CommonMouse extends InputDevice implements MouseDevice {
  readonly type = 'mouse'
  defaultMatrix: readonly number[] = BOARDS.mouse.matrix

  protected FEA_CMD = secondNumbering
  protected settingCheck: CheckSumType = BIT7
  protected lightCheck: CheckSumType = BIT7
  protected override writesAnyProfile = false

  DAZZLE = 8
  NORMAL = 7
  COMMONCOLOR: readonly number[] = [0xff0000, 0xff80ff, 0xffff00, 0x00ff00, 0x00ffff, 0x0000ff, 0xff00ff]
  MAXSPEED = 4
  protected lights = mouseLights

  protected lightTraits(): WriteTraits {
    return { check: BIT8, delay: STORING, pause: STORING }
  }

  override get keys() {
    return buttons
  }

  protected override encodeEntry(item: KeyAction): KeyMatrixEntry {
    return encodeMouseEntry(item)
  }

  protected override decodeEntry(entry: KeyMatrixEntry): KeyAction {
    return decodeMouseEntry(entry)
  }

  _setKeyConfig = (matrix: Uint8Array, layer: number): Promise<boolean> =>
    writePages(this, { ...matrixPages(PAGED.MATRIX, matrix), ...BUTTON_PAGES }, layer, matrix)

  _setFnKeyConfig = (matrix: Uint8Array, fnLayer: number): Promise<boolean> =>
    writePages(this, { ...matrixPages(FEA.FN_MATRIX, matrix), ...BUTTON_PAGES, pause: 50 }, fnLayer, matrix)

  protected _getKeyMatrix(layer: number): Promise<Uint8Array | undefined> {
    return this.ask([readId(PAGED.MATRIX), layer])
  }

  protected async _getFnKeyMatrix(fnLayer: number): Promise<Uint8Array | undefined> {
    const matrix = await this.ask([readId(FEA.FN_MATRIX), fnLayer])
    if (matrix) await sleep(300)
    return matrix
  }

  /** Like a whole list, a button can be written to the profile in use only. */
  setKeyConfigSimple: MouseDevice['setKeyConfigSimple'] = async (item, layer) => {
    const profile = await this.layerOf()
    if (profile !== (layer ?? profile)) return false
    return this.setKey(item, { isFn: false, profile }, PAGED.MATRIX, (report) => this.set(report))
  }

  setFnKeyConfigSimple: MouseDevice['setFnKeyConfigSimple'] = (item, profile) =>
    this.setKey(item, { isFn: true, profile }, FEA.FN_MATRIX, (report) => this.set(report))

  _setMacro = (buffer: Uint8Array, slot: number): Promise<boolean> =>
    writePages(
      this,
      { command: PAGED.MACRO, length: MACRO_LENGTH, pages: 5, check: BIT7, pause: STORING },
      slot,
      buffer,
    )

  protected readMacroSlot(slot: number): Promise<Uint8Array | undefined> {
    return readPages(this, { command: readId(PAGED.MACRO), pages: 4, check: BIT7 }, slot)
  }

  setDPI = async (stages: number[]): Promise<boolean> =>
    this.set(behindHeader([DPI, await this.layerOf()], encodeDpi(stages)))

  getDpi = async (): Promise<number[] | undefined> => {
    const reply = await this.ask([readId(DPI), await this.layerOf()])
    return reply && decodeDpi(reply.subarray(8))
  }

  setDpiColor = (colours: number[]): Promise<boolean> =>
    this.set(behindHeader([STAGE_COLOURS], encodeStageColours(colours)))

  /** The one request that is only as long as its header. */
  getDpiColor = async (): Promise<number[] | undefined> => {
    const reply = await this.commonFeature(behindHeader([readId(STAGE_COLOURS)]), BIT7)
    return reply && decodeStageColours(reply.subarray(1))
  }

  setMousePARAM = (param: MouseParam): Promise<boolean> => this.set(behindHeader([SENSOR], encodeSensor(param)))

  getMousePARAM = async (): Promise<MouseParam | undefined> => {
    const reply = await this.ask([readId(SENSOR)])
    return reply && decodeSensor(reply.subarray(1))
  }

  setDeBounce = (value: number): Promise<boolean> => this.set([FEA.DEBOUNCE, 0, value])

  setMusicFollow: MouseDevice['setMusicFollow'] = (levels, start, announce) =>
    sendLaterMusic(this, levels, start, announce)

  /** The mouse can't be upgraded. */
  upgrade: MouseDevice['upgrade'] = async () => false
}
