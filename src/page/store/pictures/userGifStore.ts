import { deflateSync } from 'fflate'
import { BOARDS } from '../../../catalogue/boards/boards.ts'
import { deviceTypeOf, twinId } from '../../../catalogue/supportDev.ts'
import type { UserPicItem } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { keyAddresses } from '../../sdk/DriverIO/DeviceAPI/codec/keyMatrix.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'
import { type Gif, readGif, readPicture, writeGif } from './files.ts'
import { composedFrames } from './gifFrames.ts'
import { getImgAutoSize, layoutAddPicRGB, setImgAuto } from './imgApi.ts'
import { devicePicture, drawKeyColours, readKeyColours } from './keyboardGif.ts'
import type { Picture } from './picture.ts'

const MAX_FRAMES = 255
const MAX_DELAY = 255
const START_DELAY = 50

type Frame = UserPicItem[]
type Matrix = ArrayLike<number>

/** The last frames that a stroke added. */
interface Recording {
  /** The place of the last one. */
  num: number
  count: number
}

/** An unlit frame: one item for each key position. */
export const matrix2PicArr = (matrix: Matrix): Frame =>
  keyAddresses(matrix).map(({ original, index }) => ({ hid: original, rgb: 0, index }))

const isSameKey = (a: UserPicItem, b: UserPicItem): boolean => a.hid === b.hid && a.index === b.index

/** The frame with these keys in their colours. */
const painted = (frame: Frame, keys: Frame): Frame =>
  frame.map((item) => ({ ...item, rgb: keys.find((key) => isSameKey(key, item))?.rgb ?? item.rgb }))

/** A lighting animation with a colour for each key. */
export class UserGifStore extends BaseStore {
  userPicFrames: Frame[] = [matrix2PicArr(BOARDS.du108.matrix)]
  delayArr = [START_DELAY]
  currentSelect = 0
  /** The selected frame while it is painted; it joins the others when another is selected. */
  currentUserPic: Frame = this.userPicFrames[0] ?? []
  /** For new frames. */
  frameDelay = START_DELAY
  drawColor = 0xffffff
  /** An animation that is sent without the editor. */
  upPicFrames: Frame[] = []
  upDelayArr: number[] = []
  /** The keys of this stroke, which become frames of their own: each alone, or each with those before it. */
  recordArr: Frame = []
  autoRecord: 'single' | 'all' | undefined = undefined
  remeberRecord: Recording | undefined = undefined
  play = false
  timer: ReturnType<typeof setTimeout> | undefined = undefined
  lightPathBuf: Uint8Array | undefined = undefined

  constructor() {
    super()
    this.observeFields()
  }

  setFrameDelay = this.setter('frameDelay')
  setplay = this.setter('play')
  settimer = this.setter('timer')
  setDrawColor = this.setter('drawColor')
  setAutoRecord = this.setter('autoRecord')
  setLightPathBuf = this.setter('lightPathBuf')

  setCurrentSelect = (index: number): void => {
    this.userPicFrames = this.userPicFrames.with(this.currentSelect, this.currentUserPic)
    this.#select(index)
  }

  initCurrentUserPic = (matrix: Matrix): void => this.#paint(matrix2PicArr(matrix))

  addUserPic = (matrix: Matrix): void => {
    if (this.userPicFrames.length >= MAX_FRAMES) {
      storeRegistry.toastStore.setInfo(`${res.text.最大只能添加()}${MAX_FRAMES}${res.text.张图片()}`)
      return
    }
    this.setCurrentSelect(this.currentSelect)
    this.#insert([matrix2PicArr(matrix)])
  }

  reduceUserPic = (): void => {
    if (this.userPicFrames.length <= 1) {
      storeRegistry.toastStore.setInfo(res.text.至少需要1张图())
      return
    }
    this.#remove(this.currentSelect, 1)
    this.#select(Math.min(this.currentSelect, this.userPicFrames.length - 1))
  }

  reduceAllUserPic = (matrix: Matrix): void => this.#replaceAll([matrix2PicArr(matrix)], [START_DELAY])

  copyPreFrame = (): void => {
    const before = this.userPicFrames[this.currentSelect - 1]
    if (before) this.#paint(before)
  }

  addRecordArrItem = (item: UserPicItem): void => {
    const isKnown = this.recordArr.some((other) => isSameKey(other, item))
    this.recordArr = isKnown ? painted(this.recordArr, [item]) : [...this.recordArr, item]
  }

  /** Moves the keys of a finished stroke out of their frame, into new frames behind it. */
  autoReRecordArr = (matrix: Matrix): void => {
    const keys = this.recordArr
    if (!this.autoRecord || keys.length === 0) return
    const unlit = painted(
      this.currentUserPic,
      keys.map((key) => ({ ...key, rgb: 0 })),
    )
    this.#paint(unlit)
    const count = Math.min(keys.length, MAX_FRAMES - this.userPicFrames.length)
    const frames = keys
      .slice(0, count)
      .map((key, at) =>
        this.autoRecord === 'single' ? painted(matrix2PicArr(matrix), [key]) : painted(unlit, keys.slice(0, at + 1)),
      )
    this.#insert(frames)
    this.remeberRecord = { num: this.currentSelect, count }
    this.recordArr = []
  }

  revokeRecordAutoAdd = (): void => {
    if (!this.remeberRecord) return
    const { num, count } = this.remeberRecord
    const before = Math.max(0, num - count)
    this.#remove(before + 1, count)
    this.#select(Math.min(before, this.userPicFrames.length - 1))
    this.recordArr = []
    this.remeberRecord = undefined
  }

  /** Takes a GIF as the whole animation, any other picture into the frame being painted. */
  file2frames = async (
    file: File,
    { w, h }: { w: number; h: number },
    matrix: Matrix,
    deviceName: string,
  ): Promise<void> => {
    const { toastStore } = storeRegistry
    const keysOf = (picture: Picture, frame: Frame): Frame =>
      layoutAddPicRGB(frame, setImgAuto(picture, getImgAutoSize(picture, w, h), false, w, h), deviceName)
    const isGif = file.type.includes('image/gif')
    toastStore.setGIFState('bussy', 'fileGif')
    try {
      if (!isGif) return this.#paint(keysOf(await readPicture(file), this.currentUserPic))
      const gif = readGif(new Uint8Array(await file.arrayBuffer()))
      const frames = Array.from(composedFrames(gif, MAX_FRAMES), ({ picture }) =>
        keysOf(picture, matrix2PicArr(matrix)),
      )
      this.#replaceAll(frames, delaysOf(gif))
    } catch (error) {
      console.warn('picture: ', error)
      toastStore.setInfo(isGif ? res.text.图片无效() : res.text.不支持该图片格式())
    } finally {
      toastStore.setGIFState('idle', 'fileGif')
    }
  }

  /** Reads an animation that was stored as a picture of its keyboard: into the editor, or ready to be sent. */
  keyboardGIF2frames = async (id: number, bytes: Uint8Array, matrix: Matrix, isForSending: boolean): Promise<void> => {
    const model = deviceTypeOf(id)
    if (!model) return
    const gif = readGif(bytes)
    const layout = res.键鼠坐标.get(model.name)
    const frames = Array.from(composedFrames(gif, MAX_FRAMES), ({ picture }) =>
      readKeyColours(picture, layout, matrix2PicArr(matrix)),
    )
    if (!isForSending) return this.#replaceAll(frames, delaysOf(gif))
    this.upPicFrames = frames
    this.upDelayArr = delaysOf(gif)
  }

  /** Makes the animation a picture of the keyboard, for the user's own works or for everybody. */
  shareKeyboardGIF = async (title: string, description: string, isLocal: boolean): Promise<void> => {
    const device = storeRegistry.deviceStore.currentDev?.deviceType
    if (!device) return
    const { shareLocalImage, shareBitImage } = storeRegistry.shareImageStore
    this.setCurrentSelect(this.currentSelect)
    const background = await devicePicture(device.name)
    const layout = res.键鼠坐标.get(device.name)
    const frames = this.userPicFrames.map((frame, at) => ({
      picture: drawKeyColours(background, layout, frame),
      delay: this.delayArr[at] ?? this.frameDelay,
    }))
    const data = deflateSync(writeGif(frames))
    if (isLocal) await shareLocalImage(data, 'keyboard_gif', res.text.未命名())
    else await shareBitImage(title, description, twinId(device.id), 0, 'keyboard_gif', data)
  }

  #select(index: number): void {
    this.currentSelect = index
    this.currentUserPic = this.userPicFrames[index] ?? []
  }

  #paint(frame: Frame): void {
    this.currentUserPic = frame
    this.userPicFrames = this.userPicFrames.with(this.currentSelect, frame)
  }

  /** Puts frames behind the selected one, and selects the last of them. */
  #insert(frames: Frame[]): void {
    const at = this.currentSelect + 1
    this.userPicFrames = this.userPicFrames.toSpliced(at, 0, ...frames)
    this.delayArr = this.delayArr.toSpliced(at, 0, ...frames.map(() => this.frameDelay))
    this.#select(this.currentSelect + frames.length)
  }

  #remove(at: number, count: number): void {
    this.userPicFrames = this.userPicFrames.toSpliced(at, count)
    this.delayArr = this.delayArr.toSpliced(at, count)
  }

  #replaceAll(frames: Frame[], delays: number[]): void {
    if (frames.length === 0) return
    this.userPicFrames = frames
    this.delayArr = delays
    this.frameDelay = Math.ceil(delays.reduce((sum, delay) => sum + delay, 0) / delays.length)
    this.#select(0)
  }
}

const delaysOf = ({ frames }: Gif): number[] =>
  frames.slice(0, MAX_FRAMES).map(({ delay }) => Math.min(MAX_DELAY, delay))
