import type { LedScreenSpec } from '../../../contract/device.ts'
import type { Size } from '../../../contract/pictureSize.ts'
import { res } from '../../res/index.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'
import { type Frames, readPictures } from './files.ts'
import { deviceDelay } from './frameDelay.ts'
import { exceeds, frameLimit } from './frameLimit.ts'
import { BLACK, inverted, type Picture, pictureOf, shownOn, WHITE } from './picture.ts'
import { pictureWork } from './pictureWork.ts'

const MAX_STEPS = 10
const MAX_ZOOM = 5
const NO_SCREEN: LedScreenSpec = { isRgb: false, kbW: 10, kbH: 10, size: 1 }

/** A frame that was not drawn yet: it is black on every screen. */
const EMPTY = pictureOf({ width: 0, height: 0 }, () => BLACK)

/** The drawing board for a keyboard's screen. */
export class DrawStore extends BaseStore {
  /** Each in the size of the screen that it was last drawn for; see `onScreen`. */
  allDrawArr = [EMPTY]
  selectIndex = 0
  recallArr: Picture[] = []
  resumeArr: Picture[] = []

  /** 1 to 255 ms. */
  frameDelay = 100
  /** The screen's picture slot, from 0. */
  picLayer = 0
  /** Pictures come in in colour; else in black and white. */
  isImgRgb = true

  drawColor = WHITE
  /** The colour that the pen takes up again. */
  RGBColor = WHITE
  drawWeight = 1
  selectTool = 0
  zoom = 1
  selectPage = 0
  /** The picture shown at its best size. */
  previewData: { data: Uint8Array; describe?: string } | undefined = undefined

  /** A picture is on its way to the device. */
  isUp = false
  /** From 0 to 1. */
  percentage = 0
  tipsOpen = false

  constructor() {
    super()
    this.observeFields()
  }

  setDrawWeight = this.setter('drawWeight')
  setFrameDelay = this.setter('frameDelay')
  setPicLayer = this.setter('picLayer')
  setSelectTool = this.setter('selectTool')
  setSelectPage = this.setter('selectPage')
  setIsImgRgb = this.setter('isImgRgb')
  setTipsOpen = this.setter('tipsOpen')
  setIsUp = this.setter('isUp')
  setPercentage = this.setter('percentage')
  setDrawColor = this.setter('drawColor')
  setRGBColor = this.setter('RGBColor')

  setIsPreview = (open: boolean, data?: DrawStore['previewData']): void => {
    this.previewData = open ? data : undefined
  }

  get isPreview(): boolean {
    return this.previewData !== undefined
  }

  /** The selected keyboard's own screen. */
  get screen(): LedScreenSpec {
    return storeRegistry.deviceStore.currentDev?.deviceType.otherSetting?.LED ?? NO_SCREEN
  }

  get screenSize(): Size {
    return { width: this.screen.kbW, height: this.screen.kbH }
  }

  /** Else the pen and what is imported are black and white. */
  get inColour(): boolean {
    return !!this.screen.isRgb && this.isImgRgb
  }

  get penColour(): number {
    return this.inColour ? this.drawColor : this.drawColor && WHITE
  }

  /** A frame as this screen shows it, whichever it was drawn for. */
  onScreen = (frame: Picture): Picture => shownOn(this.screen, frame)

  /** The selected frame. */
  get currentDrawArr(): Picture {
    return this.allDrawArr[this.selectIndex] ?? EMPTY
  }

  setZoom = (zoom: number): void => {
    this.zoom = Math.min(MAX_ZOOM, Math.max(1, zoom))
  }

  /** Takes a frame up, unzoomed and without steps to take back. */
  setSelectIndex = (index: number): void => {
    this.selectIndex = index
    this.zoom = 1
    this.forgetSteps()
  }

  /** Puts a picture into the selected frame. */
  draw = (frame: Picture): void => {
    this.allDrawArr = this.allDrawArr.with(this.selectIndex, frame)
  }

  clearFrame = (): void => {
    this.draw(EMPTY)
    this.forgetSteps()
  }

  invertFrame = (): void => this.draw(inverted(this.onScreen(this.currentDrawArr)))

  invertAllFrames = (): void => {
    this.allDrawArr = this.allDrawArr.map((frame) => inverted(this.onScreen(frame)))
  }

  addDrawArr = (): void => {
    if (exceeds(frameLimit(this.screen), this.allDrawArr.length + 1)) return
    this.allDrawArr = this.allDrawArr.toSpliced(this.selectIndex + 1, 0, EMPTY)
    this.setSelectIndex(this.selectIndex + 1)
  }

  reduceDrawArr = (): void => {
    if (this.allDrawArr.length === 1) {
      storeRegistry.toastStore.setInfo(res.text.至少需要1张图())
      return
    }
    this.allDrawArr = this.allDrawArr.toSpliced(this.selectIndex, 1)
    this.selectIndex = Math.min(this.selectIndex, this.allDrawArr.length - 1)
    this.forgetSteps()
  }

  reduceAllDrawArr = (): void => {
    this.allDrawArr = [EMPTY]
    this.setSelectIndex(0)
  }

  copyPreFrame = (): void => {
    this.draw(this.allDrawArr[this.selectIndex - 1] ?? this.currentDrawArr)
    this.setSelectIndex(this.selectIndex)
  }

  /** A file's frames as the screen takes them. Raises for a file that can't be read. */
  framesOf = (file: Blob): Promise<Frames<Picture>> => {
    const mode = this.inColour ? 'fit' : 'blackAndWhite'
    return readPictures(file, frameLimit(this.screen), { ...this.screenSize, mode })
  }

  /** Puts a picture into the selected frame, or a GIF in place of all frames. False when it can't be read. */
  load = async (file: Blob): Promise<boolean> => {
    const { frames: [first, ...rest] = [], delays = [] } = (await pictureWork(() => this.framesOf(file))) ?? {}
    if (!first) return false
    if (delays.length > 0) {
      this.allDrawArr = [first, ...rest]
      this.frameDelay = deviceDelay(delays[0])
    } else this.draw(first)
    this.setSelectIndex(delays.length > 0 ? 0 : this.selectIndex)
    return true
  }

  addRecallArr = (frame: Picture): void => {
    this.recallArr = [...this.recallArr, frame].slice(-MAX_STEPS)
  }

  /** Other frames begin: the steps so far can't be taken back any more. */
  forgetSteps = (): void => {
    this.recallArr = []
    this.resumeArr = []
  }

  recall = (): void => {
    const step = this.recallArr.at(-1)
    if (!step) return
    this.resumeArr = [...this.resumeArr, this.currentDrawArr].slice(-MAX_STEPS)
    this.recallArr = this.recallArr.slice(0, -1)
    this.draw(step)
  }

  resume = (): void => {
    const step = this.resumeArr.at(-1)
    if (!step) return
    this.addRecallArr(this.currentDrawArr)
    this.resumeArr = this.resumeArr.slice(0, -1)
    this.draw(step)
  }
}
