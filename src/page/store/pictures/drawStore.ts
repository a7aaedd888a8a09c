import type { LedScreenSpec } from '../../../contract/device.ts'
import { res } from '../../res/index.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'
import { type Gif, toPng } from './files.ts'
import { frameLimit } from './frameLimit.ts'
import { composedFrames } from './gifFrames.ts'
import { drawTypeArr2fbuf, fbuf2DrawTypeArr, getImgAutoSize, setImgAuto, untilLoadingShows } from './imgApi.ts'
import { blackPicture, type Picture } from './picture.ts'

const MAX_STEPS = 10
const WHITE = 0xffffff

/** A frame that was not drawn yet; it shows as black. */
const emptyFrame = (): Uint8Array => new Uint8Array()

/** The drawing board for a keyboard's screen: frames as PNG pictures of the screen's size. */
export class DrawStore extends BaseStore {
  allDrawArr: Uint8Array[] = [emptyFrame()]
  selectIndex = 0
  recallArr: Uint8Array[] = []
  resumeArr: Uint8Array[] = []

  /** 1 to 255 ms. */
  frameDelay = 100
  /** The screen's picture slot, from 0. */
  picLayer = 0
  /** Pictures come in in colour; else in black and white. */
  isImgRgb = true

  drawColor = 0xffffff
  /** The colour that the pen takes up again. */
  RGBColor = 0xffffff
  drawWeight = 1
  selectTool = 0
  zoom = 1
  selectPage = 0
  /** The picture shown at its best size. */
  prewData: { data: Uint8Array; describe?: string } | undefined = undefined
  pngPathBuf: Uint8Array | undefined = undefined
  gifPathBuf: Uint8Array | undefined = undefined

  /** A picture is on its way to the device. */
  isUp = false
  /** From 0 to 1. */
  percentage = 0
  tipsOpen = false

  constructor() {
    super()
    this.observeFields()
  }

  setSeletIndex = this.setter('selectIndex')
  setDrawWeight = this.setter('drawWeight')
  setFrameDelay = this.setter('frameDelay')
  setPicLayer = this.setter('picLayer')
  setSeletTool = this.setter('selectTool')
  setSelectPage = this.setter('selectPage')
  setPngPathBuf = this.setter('pngPathBuf')
  setGifPathBuf = this.setter('gifPathBuf')
  setZoom = this.setter('zoom')
  setIsImgRgb = this.setter('isImgRgb')
  setTipsOpen = this.setter('tipsOpen')
  setIsUp = this.setter('isUp')
  setPercentage = this.setter('percentage')
  setDrawColor = this.setter('drawColor')
  setRGBColor = this.setter('RGBColor')

  setIsPreview = (open: boolean, data?: DrawStore['prewData']): void => {
    this.prewData = open ? data : undefined
  }

  get isPreview(): boolean {
    return this.prewData !== undefined
  }

  /** The selected frame. */
  get currentDrawArr(): Uint8Array {
    return this.allDrawArr[this.selectIndex] ?? emptyFrame()
  }

  /** Puts a picture into the selected frame. */
  draw = (frame: Uint8Array): void => {
    this.allDrawArr = this.allDrawArr.with(this.selectIndex, frame)
  }

  /** Makes the selected frame black. */
  init = (width: number, height: number): void => this.draw(toPng(blackPicture(width, height)))

  /** Black becomes white, every colour black. */
  invertFrame = (): void => this.draw(this.#inverted(this.currentDrawArr))

  invertAllFrames = (): Promise<void> =>
    this.whileBusy('reserveColor', async () => {
      await untilLoadingShows()
      this.allDrawArr = this.allDrawArr.map((frame) => this.#inverted(frame))
    })

  addDrawArr = (width: number, height: number): void => {
    const screen = this.#screen()
    const limit = screen ? frameLimit(screen) : 0
    if (this.allDrawArr.length >= limit) {
      storeRegistry.toastStore.setInfo(`${res.text.最大只能添加()}${limit}${res.text.张图片()}`)
      return
    }
    this.allDrawArr = this.allDrawArr.toSpliced(this.selectIndex + 1, 0, emptyFrame())
    this.selectIndex += 1
    this.init(width, height)
  }

  reeduceDrawArr = (): void => {
    if (this.allDrawArr.length === 1) {
      storeRegistry.toastStore.setInfo(res.text.至少需要1张图())
      return
    }
    this.allDrawArr = this.allDrawArr.toSpliced(this.selectIndex, 1)
    this.selectIndex = Math.min(this.selectIndex, this.allDrawArr.length - 1)
  }

  reeduceAllDrawArr = (): void => {
    this.allDrawArr = this.allDrawArr.slice(0, 1)
    this.selectIndex = 0
  }

  copyPreFrame = (): void => {
    const before = this.allDrawArr[this.selectIndex - 1]
    if (before) this.draw(before)
  }

  img2DrawArr = (picture: Picture): void => {
    const screen = this.#screen()
    if (screen) this.draw(this.#fitted(picture, screen))
  }

  /** Takes the GIF's frames in place of all others; false when it can't be drawn. */
  gifCut2AllDrawArr = (gif: Gif): boolean => {
    const frames = this.framesOf(gif)
    if (!frames) return false
    this.allDrawArr = frames
    this.selectIndex = 0
    return true
  }

  addRecallArr = (frame: Uint8Array): void => {
    this.recallArr = [...this.recallArr, frame].slice(-MAX_STEPS)
  }

  addResumeArr = (frame: Uint8Array): void => {
    this.resumeArr = [...this.resumeArr, frame].slice(-MAX_STEPS)
  }

  /** Other frames begin: the steps so far can't be taken back any more. */
  forgetSteps = (): void => {
    this.recallArr = []
    this.resumeArr = []
  }

  recall = (): void => {
    const step = this.recallArr.at(-1)
    if (!step) return
    this.addResumeArr(this.currentDrawArr)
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

  #screen(): LedScreenSpec | undefined {
    return storeRegistry.deviceStore.currentDev?.deviceType.otherSetting?.LED
  }

  #inverted(frame: Uint8Array): Uint8Array {
    const screen = this.#screen()
    if (!screen) return frame
    const { kbW, kbH } = screen
    const pixels = fbuf2DrawTypeArr(frame, kbW, kbH).map((pixel) => ({ ...pixel, rgb: pixel.rgb ? 0 : WHITE }))
    return drawTypeArr2fbuf(pixels, kbW, kbH)
  }

  #fitted(picture: Picture, { kbW, kbH, isRgb }: LedScreenSpec): Uint8Array {
    const size = getImgAutoSize(picture, kbW, kbH)
    return toPng(setImgAuto(picture, size, !(isRgb && this.isImgRgb), kbW, kbH))
  }

  /** A GIF's frames as the screen takes them. Nothing for a GIF that can't be drawn, which the user is then told. */
  framesOf = (gif: Gif): Uint8Array[] | undefined => {
    const screen = this.#screen()
    if (!screen) return undefined
    try {
      return Array.from(composedFrames(gif, frameLimit(screen)), ({ picture }) => this.#fitted(picture, screen))
    } catch (error) {
      console.warn('GIF: ', error)
      storeRegistry.toastStore.setInfo(res.text.无法绘制该GIF图())
      return undefined
    }
  }
}
