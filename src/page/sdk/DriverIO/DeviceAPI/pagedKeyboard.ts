import { BOARDS } from '../../../../catalogue/boards/boards.ts'
import type { CheckSumType } from '../../../../contract/driver.ts'
import { REPORT_LENGTH } from '../usb/report.ts'
import { MACRO_LENGTH } from './codec/macroBuffer.ts'
import { type Numbering, PAGED, readId, secondNumbering } from './codec/numbering.ts'
import { matrixPages, matrixRequest, type PageTraits } from './codec/pagedReports.ts'
import { readPages, writePages } from './pageTransfers.ts'
import { Marl } from './sonix/Marl.ts'

/** How a keyboard takes each of its long transfers. */
export interface Transfers {
  matrix: PageTraits
  macro: PageTraits
  picture: PageTraits
}

/** Keyboards with the second numbering of reports, whose long transfers are cut into numbered pages. */
export abstract class PagedKeyboard extends Marl {
  override defaultMatrix = BOARDS.du108.matrix
  override picsCount = 6
  protected override FEA_CMD: Numbering = secondNumbering
  protected override writesAnyProfile = false
  /** The check of the requests for pages. */
  protected abstract readonly pageCheck: CheckSumType
  protected abstract transfers(): Transfers

  override _setKeyConfig = (matrix: Uint8Array, layer: number): Promise<boolean> =>
    writePages(this, { ...matrixPages(PAGED.MATRIX, matrix), ...this.transfers().matrix }, layer, matrix)

  protected override _getKeyMatrix(layer: number): Promise<Uint8Array | undefined> {
    return readPages(this, matrixRequest(PAGED.MATRIX, this.defaultMatrix, this.pageCheck), layer)
  }

  override _setMacro = (buffer: Uint8Array, slot: number): Promise<boolean> => this.writeMacroPages(buffer, slot)

  protected writeMacroPages(buffer: Uint8Array, slot: number): Promise<boolean> {
    return writePages(
      this,
      { command: PAGED.MACRO, length: MACRO_LENGTH, pages: 5, ...this.transfers().macro },
      slot,
      buffer,
    )
  }

  protected override readMacroSlot(slot: number): Promise<Uint8Array | undefined> {
    return readPages(this, { command: readId(PAGED.MACRO), pages: 4, check: this.pageCheck }, slot)
  }

  override _setLightPic = (picture: Uint8Array): Promise<boolean> => {
    const length = REPORT_LENGTH * this.picsCount
    return writePages(this, { command: PAGED.PICTURE, length, pages: 7, ...this.transfers().picture }, 0, picture)
  }

  override _getLightPic = (): Promise<Uint8Array | undefined> =>
    readPages(this, { command: readId(PAGED.PICTURE), pages: this.picsCount, check: this.pageCheck }, 0)
}
