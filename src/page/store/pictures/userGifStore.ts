import { BOARDS } from '../../../catalogue/boards/boards.ts'
import { deviceTypeOf } from '../../../catalogue/supportDev.ts'
import { isGif } from '../../../contract/pictureSize.ts'
import type { UserPicItem } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import { keyAddresses } from '../../sdk/DriverIO/DeviceAPI/codec/keyMatrix.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'
import { asBackground, fileOf, readColours, readPictures, Unreadable, writeGif } from './files.ts'
import { deviceDelay, MAX_DELAY } from './frameDelay.ts'
import { exceeds } from './frameLimit.ts'
import { getKeyPath } from './getKeyPath.ts'
import { drawKeyColours, drawnCase, KEYBOARD_GIF_SIZE, readKeyColours } from './keyboardGif.ts'
import { isSameKey, painted } from './keyColours.ts'
import { type Picture, WHITE } from './picture.ts'
import { pictureWork } from './pictureWork.ts'

const MAX_FRAMES = 255
const START_DELAY = 50

type Frame = UserPicItem[]
type Matrix = ArrayLike<number>

export interface KeyAnimation {
  frames: Frame[]
  delays: number[]
}

/** The last frames that a stroke added, as long as nothing else changed the order of the frames. */
interface Recording {
  /** The place of the last one. */
  num: number
  count: number
}

/** An unlit frame: one item for each key position. */
export const matrix2PicArr = (matrix: Matrix): Frame =>
  keyAddresses(matrix).map(({ original, index }) => ({ hid: original, rgb: 0, index }))

/** The frame as a keyboard with this matrix takes it: a colour for each of its positions, in their order. */
const forMatrix = (frame: Frame, matrix: Matrix): Frame => painted(matrix2PicArr(matrix), frame)

/** The frame with the key in it, which another keyboard's frame may lack. */
const withKey = (frame: Frame, key: UserPicItem): Frame =>
  frame.some((item) => isSameKey(item, key)) ? painted(frame, [key]) : [...frame, key]

/** The company's own picture of a device, else a drawing of its case. */
async function devicePicture(deviceName: string): Promise<Picture> {
  const address = getKeyPath(deviceName)
  const file = address && (await (await fetch(address)).blob())
  const own = file ? await readPictures(file, 1, { ...KEYBOARD_GIF_SIZE, mode: 'stretch' }) : undefined
  const board = res.键鼠坐标.get(deviceName)
  return own?.frames[0] ? asBackground(own.frames[0], board.layout.length) : drawnCase(board)
}

/** A lighting animation with a colour for each key. */
export class UserGifStore extends BaseStore {
  userPicFrames: Frame[] = [matrix2PicArr(BOARDS.du108.matrix)]
  delayArr = [START_DELAY]
  currentSelect = 0
  /** For new frames. */
  frameDelay = START_DELAY
  drawColor = WHITE
  /** The keys of this stroke, which become frames of their own: each alone, or each with those before it. */
  recordArr: Frame = []
  autoRecord: 'single' | 'all' | undefined = undefined
  rememberRecord: Recording | undefined = undefined
  play = false
  #timer?: ReturnType<typeof setTimeout>

  constructor() {
    super()
    this.observeFields()
  }

  setCurrentSelect = this.setter('currentSelect')
  setDrawColor = this.setter('drawColor')
  setAutoRecord = this.setter('autoRecord')

  /** The selected frame. */
  get currentUserPic(): Frame {
    return this.userPicFrames[this.currentSelect] ?? []
  }

  setAllDelays = (delay: number): void => {
    this.frameDelay = delay
    this.delayArr = this.delayArr.map(() => delay)
  }

  setDelay = (frame: number, delay: number): void => {
    this.delayArr = this.delayArr.with(frame, delay)
  }

  initCurrentUserPic = (matrix: Matrix): void => this.#paint(matrix2PicArr(matrix))

  addUserPic = (matrix: Matrix): void => {
    if (!exceeds(MAX_FRAMES, this.userPicFrames.length + 1)) this.#insert([matrix2PicArr(matrix)])
  }

  reduceUserPic = (): void => {
    if (this.userPicFrames.length <= 1) {
      storeRegistry.toastStore.setInfo(res.text.至少需要1张图())
      return
    }
    this.#remove(this.currentSelect, 1)
    this.currentSelect = Math.min(this.currentSelect, this.userPicFrames.length - 1)
  }

  reduceAllUserPic = (matrix: Matrix): void => this.#replaceAll([matrix2PicArr(matrix)], [START_DELAY])

  copyPreFrame = (): void => {
    const before = this.userPicFrames[this.currentSelect - 1]
    if (before) this.#paint(before)
  }

  /** Paints a key of the selected frame. While strokes become frames, it belongs to the stroke. */
  paintKey = (item: UserPicItem): void => {
    if (this.autoRecord && exceeds(MAX_FRAMES, this.userPicFrames.length + 1)) return
    this.#paint(withKey(this.currentUserPic, item))
    if (this.autoRecord) this.recordArr = withKey(this.recordArr, item)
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
    this.rememberRecord = { num: this.currentSelect, count }
    this.recordArr = []
  }

  revokeRecordAutoAdd = (): void => {
    if (!this.rememberRecord) return
    const { num, count } = this.rememberRecord
    const before = Math.max(0, num - count)
    this.#remove(before + 1, count)
    this.currentSelect = Math.min(before, this.userPicFrames.length - 1)
    this.recordArr = []
  }

  framesFor = (matrix: Matrix): Frame[] => this.userPicFrames.map((frame) => forMatrix(frame, matrix))

  /** Shows the frames from the selected one on, each for its delay times the given number of milliseconds. */
  startPlay = (perDelay: number): void => {
    this.stopPlay()
    this.play = true
    if (this.currentSelect >= this.userPicFrames.length - 1) this.currentSelect = 0
    const showNext = () => {
      if (this.currentSelect + 1 >= this.userPicFrames.length) return this.stopPlay()
      this.currentSelect += 1
      wait()
    }
    const wait = () => {
      this.#timer = setTimeout(showNext, perDelay * (this.delayArr[this.currentSelect] ?? 0))
    }
    wait()
  }

  stopPlay = (): void => {
    clearTimeout(this.#timer)
    this.play = false
  }

  /** Takes a GIF as the whole animation, any other picture into the frame being painted. */
  file2frames = async (file: Blob, { w, h }: { w: number; h: number }, matrix: Matrix, deviceName: string) => {
    const keys = res.键鼠坐标.get(deviceName).layout.filter(({ knob }) => !knob)
    const areas = keys.map(({ x, y, w, h }) => ({ left: x, top: Math.abs(y), right: x + w, bottom: Math.abs(y) + h }))
    const size = { width: Math.ceil(w), height: Math.ceil(h) }
    const read = await pictureWork(() => readColours(file, MAX_FRAMES, size, areas))
    if (!read) return
    const coloured = (frame: Frame, colours: number[] = []): Frame =>
      painted(
        frame,
        keys.map(({ value, index }, at) => ({ hid: value, index, rgb: colours[at] ?? 0 })),
      )
    if (read.delays.length === 0) return this.#paint(coloured(forMatrix(this.currentUserPic, matrix), read.frames[0]))
    const unlit = matrix2PicArr(matrix)
    this.takeAnimation({
      frames: read.frames.map((colours) => coloured(unlit, colours)),
      delays: read.delays.map(deviceDelay),
    })
  }

  /** An animation that was stored as a picture of a keyboard model; nothing when it can't be read, as the user is told. */
  keyboardGIF2frames = (id: number, bytes: Uint8Array, matrix: Matrix): Promise<KeyAnimation | undefined> =>
    pictureWork(async () => {
      const model = deviceTypeOf(id)
      if (!model || !isGif(bytes)) throw new Unreadable('图片无效')
      const layout = res.键鼠坐标.get(model.name)
      const unlit = matrix2PicArr(matrix)
      const { frames, delays } = await readPictures(fileOf(bytes), MAX_FRAMES, { ...KEYBOARD_GIF_SIZE, mode: 'cut' })
      return {
        frames: frames.map((picture) => painted(unlit, readKeyColours(picture, layout))),
        delays: delays.map((delay) => Math.min(MAX_DELAY, delay)),
      }
    })

  takeAnimation = ({ frames, delays }: KeyAnimation): void => {
    this.#replaceAll(frames, delays)
    this.frameDelay = Math.ceil(delays.reduce((sum, delay) => sum + delay, 0) / delays.length)
  }

  /** Makes the animation a picture of the keyboard, for the user's own works or for everybody. */
  keyboardGIF = async (): Promise<Uint8Array | undefined> => {
    const device = storeRegistry.deviceStore.currentDev
    if (!device) return undefined
    const { name } = device.deviceType
    return pictureWork(async () => {
      const background = await devicePicture(name)
      const pictures = drawKeyColours(background, res.键鼠坐标.get(name), this.framesFor(device.defaultMatrix))
      const frames = pictures.map((picture, at) => ({ picture, delay: this.delayArr[at] ?? this.frameDelay }))
      return writeGif(frames)
    })
  }

  #paint(frame: Frame): void {
    this.userPicFrames = this.userPicFrames.with(this.currentSelect, frame)
  }

  /** Puts frames behind the selected one, and selects the last of them. */
  #insert(frames: Frame[]): void {
    const at = this.currentSelect + 1
    this.userPicFrames = this.userPicFrames.toSpliced(at, 0, ...frames)
    this.delayArr = this.delayArr.toSpliced(at, 0, ...frames.map(() => this.frameDelay))
    this.currentSelect += frames.length
    this.rememberRecord = undefined
  }

  #remove(at: number, count: number): void {
    this.userPicFrames = this.userPicFrames.toSpliced(at, count)
    this.delayArr = this.delayArr.toSpliced(at, count)
    this.rememberRecord = undefined
  }

  #replaceAll(frames: Frame[], delays: number[]): void {
    this.userPicFrames = frames
    this.delayArr = delays
    this.currentSelect = 0
    this.rememberRecord = undefined
  }
}
