/*
 * Paints, records and converts key animations in the one userGifStore of the registry, which is
 * put back to a single unlit frame before each test. Most tests paint keys through stroke() and
 * read the result through frames(), as strings such as '0560'. The last ones turn to pictures of
 * keyboards: colours drawn onto a layout must be read back from it, without a browser.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { supportDev } from '../../../catalogue/supportDev.ts'
import { res } from '../../res/index.ts'
import { storeRegistry } from '../store.ts'
import { drawKeyColours, drawnCase, readKeyColours } from './keyboardGif.ts'
import { painted } from './keyColours.ts'
import { matrix2PicArr } from './userGifStore.ts'

// Only a browser decodes. Each area's colour tells its place in the layout.
vi.mock('./files.ts', () => ({
  // Empty delays mark a still picture, so file2frames paints the selected frame instead of
  // replacing the animation.
  readColours: async (_file: Blob, _limit: number, _size: object, areas: object[]) => ({
    frames: [areas.map((_, place) => place)],
    delays: [],
  }),
}))

const { userGifStore } = storeRegistry
/**
 * A key is painted with its own value as colour, so values below ten keep frames() at one digit a
 * key.
 */
const [A, B, C] = [4, 5, 6]
/** Two keys of the same value among them. */
const MATRIX = [A, B, C, A].flatMap((usage) => [0, 0, usage, 0])

beforeEach(() => {
  userGifStore.setAutoRecord(undefined)
  userGifStore.recordArr = []
  userGifStore.reduceAllUserPic(MATRIX)
})

/** The colours of each frame, as one digit a key. */
const frames = () => userGifStore.userPicFrames.map((frame) => frame.map(({ rgb }) => rgb).join(''))

/**
 * Without a recording mode autoReRecordArr returns at once, and the keys stay painted in the
 * selected frame.
 */
const stroke = (...keys: number[]) => {
  for (const hid of keys) userGifStore.paintKey({ hid, rgb: hid })
  userGifStore.autoReRecordArr(MATRIX)
}

// The first key of a value goes without an index; the next one gets 1.
it('tells keys with the same value apart', () => {
  expect(matrix2PicArr(MATRIX)).toEqual([
    { hid: A, rgb: 0 },
    { hid: B, rgb: 0 },
    { hid: C, rgb: 0 },
    { hid: A, rgb: 0, index: 1 },
  ])
})

it('paints keys by value and occurrence, and gives them to a keyboard in its own order', () => {
  userGifStore.paintKey({ hid: A, index: 1, rgb: 7 })
  expect(frames()).toEqual(['0007'])
  // The other keyboard has a key more.
  const other = [9, A, B, A].flatMap((usage) => [0, 0, usage, 0])
  // MATRIX has no key 9, so it is appended to the frame. For the other keyboard it comes first,
  // and C, which that one lacks, drops out.
  userGifStore.paintKey({ hid: 9, rgb: 3 })
  expect(userGifStore.framesFor(other)[0]?.map(({ rgb }) => rgb)).toEqual([3, 0, 0, 7])
})

// The stroke first makes '4560' in the selected frame, which is then unlit, and three frames go in
// behind it. 'single' lights one key in each, 'all' adds a key at a time. Taking them back removes
// three frames from place 1 on.
it.each([
  ['single', ['0000', '0500', '0060', '4000']],
  ['all', ['0000', '0500', '0560', '4560']],
] as const)('makes frames of a stroke (%s), and takes them back', (mode, expected) => {
  userGifStore.setAutoRecord(mode)
  stroke(B, C, A)
  expect(frames()).toEqual(expected)
  expect(userGifStore).toMatchObject({ currentSelect: 3, delayArr: [50, 50, 50, 50] })
  userGifStore.revokeRecordAutoAdd()
  expect(frames()).toEqual(['0000'])
  expect(userGifStore).toMatchObject({ currentSelect: 0, delayArr: [50], rememberRecord: undefined })
})

// addUserPic forgets the recording, so the revoke does nothing: one frame at the start, two of the
// stroke and one added make four.
it('does not take back a stroke once other frames were added or removed', () => {
  userGifStore.setAutoRecord('single')
  stroke(A, B)
  userGifStore.addUserPic(MATRIX)
  userGifStore.revokeRecordAutoAdd()
  expect(frames()).toHaveLength(4)
})

// The copy turns frame 1 into '4500' and the stroke into '4560'. Removing frame 0 leaves that
// frame with its delay of 7, and the second removal is refused.
it('copies, clears and removes a frame with its delay, but never the last', () => {
  stroke(A, B)
  userGifStore.addUserPic(MATRIX)
  userGifStore.copyPreFrame()
  stroke(C)
  userGifStore.setDelay(1, 7)
  userGifStore.setCurrentSelect(0)
  userGifStore.initCurrentUserPic(MATRIX)
  expect(frames()).toEqual(['0000', '4560'])
  userGifStore.reduceUserPic()
  userGifStore.reduceUserPic()
  expect([frames(), userGifStore.delayArr]).toEqual([['4560'], [7]])
  expect(storeRegistry.toastStore.errMsg).toBe('至少需要1张图')
})

it('takes no more than 255 frames', () => {
  // Adds 252 frames to the first, which makes 253. The stroke has room for two of its three keys,
  // and the third gets no frame.
  for (let frame = 1; frame < 253; frame++) userGifStore.addUserPic(MATRIX)
  userGifStore.setAutoRecord('single')
  stroke(A, B, C)
  expect(userGifStore.userPicFrames).toHaveLength(255)
  userGifStore.addUserPic(MATRIX)
  expect(storeRegistry.toastStore.errMsg).toBe('最大只能添加255张图片')
})

it('gives every key of every keyboard its colour back from the picture of an animation', () => {
  const keyboards = supportDev.filter(({ layout }) => layout?.light.types.some(({ type }) => type === 'LightUserColor'))
  // With no keyboard found the loop below would pass without checking anything.
  expect(keyboards.length).toBeGreaterThan(0)
  // The map keeps one name for each layout, so models that share a layout are checked once.
  for (const [layout, name] of new Map(keyboards.map(({ name }) => [res.键鼠坐标.get(name), name]))) {
    const keys = layout.layout.filter(({ knob }) => !knob)
    // The remainder stays below 0x10000, so adding 0x10000 for each index gives keys of the same
    // value different colours.
    const frame = keys.map(({ value, index }) => ({ hid: value, index, rgb: (value % 9973) + 0x10000 * (index ?? 0) }))
    const back = drawKeyColours(drawnCase(layout), layout, [frame]).flatMap((shown) => readKeyColours(shown, layout))
    expect(painted(frame, back), name).toEqual(frame)
  }
})

it('gives a key that is drawn twice the colour under its later drawing', async () => {
  const SPACE = 44
  const name = 'qv500_k63s_2121'
  const spaces = res.键鼠坐标
    .get(name)
    .layout.flatMap(({ value, index }, at) => (value === SPACE && index === 1 ? [at] : []))
  // The test rests on this layout drawing the second space key in two places.
  expect(spaces).toHaveLength(2)
  // The empty file and the size don't matter to the replaced reader, which colours each area by
  // its place. The later of the two drawings is painted last and stays.
  await userGifStore.file2frames(new Blob(), { w: 800, h: 250 }, [0, 0, SPACE, 0, 0, 0, SPACE, 0], name)
  expect(userGifStore.currentUserPic[1]).toEqual({ hid: SPACE, index: 1, rgb: spaces[1] })
})

// All saved keys are dark, so any other colour would come from the case drawn around them. A set
// of just 0 also shows that keys were read at all.
it('lights no key of another model with the case of the one that an animation was saved on', () => {
  const saved = res.键鼠坐标.get('qv500_k61c_2167')
  const dark = saved.layout.map(({ value, index }) => ({ hid: value, index, rgb: 0 }))
  const pictures = drawKeyColours(drawnCase(saved), saved, [dark])
  const keys = pictures.flatMap((picture) => readKeyColours(picture, res.键鼠坐标.get('qv500_k98d_2061')))
  expect(new Set(keys.map(({ rgb }) => rgb))).toEqual(new Set([0]))
})
