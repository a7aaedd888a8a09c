/*
 * Draws on the sketchpad, loads picture files into it and sends the result to screens of three
 * kinds. Colours are read back twice, from the canvases of the frame strip and from the memory of
 * the simulated device, and both are turned into letters so that a row of pixels compares as a
 * short string. The tests form one sequence: the frames, the chosen tool and the chosen slot pass
 * from one to the next, so moving or removing one changes what the following ones start from.
 */
import { readFileSync } from 'node:fs'
import { expect, test } from 'vitest'
import { eventually, userOfApplication } from './user.ts'

/** Screens of 56 x 9 pixels with three bytes each, of 240 x 135 with two, and of 64 x 48 dots. */
const SMALL = 2188
const LARGE = 2230
const DOTS = 2172

const { application, devices, page, button, tab, view, idle, toast, enter, select, press, commands, choose } =
  userOfApplication()

/** ImageMagick wrote all of these but `flash.gif`, the animations with `-layers Optimize` or a disposal method. */
const fixture = (name: string) => readFileSync(new URL(`pictures/${name}`, import.meta.url))

/**
 * Hands the file straight to the input, without a file chooser. The type comes from the ending, as
 * image/gif for cut.gif. A given buffer stands in for the fixture, so that broken files need a
 * name but no file on the disk.
 */
async function load(name: string, buffer: Buffer = fixture(name)) {
  const mimeType = `image/${name.split('.').at(-1)}`
  await view('KeyboardLed').locator('input[type=file]').setInputFiles({ name, mimeType, buffer })
  await idle()
}

/** The colours of each frame in the strip, in a box of pixels. */
const pixels = (left: number, top: number, width: number, height = 1) =>
  page()
    .locator('.frame-strip canvas')
    .evaluateAll(
      (frames: HTMLCanvasElement[], [x = 0, y = 0, w = 0, h = 0]) =>
        frames.map((frame) => {
          // Runs inside the browser, where the variables of the test don't exist; hence the box
          // comes in as an argument.
          const data = frame.getContext('2d')?.getImageData(x, y, w, h).data ?? new Uint8ClampedArray()
          // Reads the four bytes red, green, blue and alpha as one number and shifts alpha out: ff
          // 00 00 ff becomes ff0000, which is 16711680 or R. Transparent and opaque black both
          // become 0.
          return Array.from({ length: w * h }, (_, at) => new DataView(data.buffer).getUint32(at * 4) >>> 8)
        }),
      [left, top, width, height],
    )

/**
 * A colour that is not listed turns into a question mark, so a slightly wrong shade fails the
 * comparison.
 */
const LETTERS: Record<number, string> = { 0: '.', 16711680: 'R', 65280: 'G', 255: 'B', 16777215: 'W' }
const lettersOf = (colours: number[]) => colours.map((colour) => LETTERS[colour] ?? '?').join('')
/** The six pixels in the middle of the small screen, where the fixtures come to lie. */
const middle = async () => (await pixels(25, 4, 6)).map(lettersOf).join(' ')

/** A frame as the small screen holds it, when its box is one row. */
async function held(keyboard: string, frame: number, length: number) {
  // A picture that is not there yet reads as 010101 in each pixel and so as question marks.
  // Filling with zeros would make it look black.
  const bytes = Buffer.from((await devices().picture(keyboard, `screen/${frame}`)) ?? Array(3 * length).fill(1))
  return lettersOf(Array.from({ length }, (_, at) => bytes.readUIntBE(3 * at, 3)))
}

/** Draws from one pixel to another on a board that is so many pixels wide. */
async function drag(columns: number, [x, y]: [number, number], [toX, toY] = [x, y]) {
  const board = page().getByRole('application')
  // The width of one board pixel on the page, used for both directions. Adding a half aims at its
  // middle: with a pitch of 10, column 26 is met at 265. This holds while the canvas starts at the
  // corner of the board, so not after zooming or moving.
  const pitch = ((await board.locator('canvas').boundingBox())?.width ?? 0) / columns
  const at = (x: number, y: number) => ({ position: { x: (x + 0.5) * pitch, y: (y + 0.5) * pitch } })
  await board.hover(at(x, y))
  await page().mouse.down()
  await board.hover(at(toX, toY))
  await page().mouse.up()
}

async function openBoard(model: number) {
  await select(String(model))
  await tab('Sketchpad').click()
  // The tab and the button inside it bear the same name, and the board appears after both.
  await button('Sketchpad').click()
  await view('KeyboardLed').waitFor()
}

/**
 * The names that plugging in returned. The first test sets them, and later ones use them to read
 * the memory of each device.
 */
let small: string
let large: string
let dots: string
test('a stroke can be taken back and made again, and goes to the screen', async () => {
  small = await devices().plug(SMALL)
  dots = await devices().plug(DOTS)
  large = await devices().plug(LARGE)
  await enter()
  await openBoard(SMALL)
  // Columns 26 to 29 of row 4. The string of middle starts at column 25, which puts a dot before
  // and after the four letters.
  await drag(56, [26, 4], [29, 4])
  await eventually(middle).toBe('.WWWW.')
  await press('Control+z')
  await eventually(middle).toBe('......')
  await press('Control+y')
  await eventually(middle).toBe('.WWWW.')
  await button('Upload file').click()
  await button('Upload current frame').click()
  // The memory holds the box around the drawing and not the whole screen, so it begins with the
  // stroke itself and has no dot in front.
  await eventually(() => held(small, 0, 5)).toBe('WWWW.')
  // The bytes can be there before the progress view has gone, and it would be in the way of the
  // next test's clicks.
  await view('Progress').waitFor({ state: 'detached' })
})

test('the rubber takes away what the brush drew, which then has its colour again', async () => {
  await button('Tips').click()
  await view('Tips').getByRole('button').click()
  await button('Stroke color').click()
  await button('#ff0000').click()
  await press('Escape')
  await choose('Paint tools', 'rubber')
  await drag(56, [27, 4], [28, 4])
  await choose('Paint tools', 'Brush Tool')
  // The rubber has made .WWWW. into .W..W. and one dot at column 28 makes that .W.RW. in the red
  // chosen before the rubber was taken.
  await drag(56, [28, 4])
  await eventually(middle).toBe('.W.RW.')
  await choose('pattern', 'Black and white mode')
  // The brush still has red, but in this mode it must draw white, over the gap as well as over the
  // red dot.
  await drag(56, [27, 4], [28, 4])
  await eventually(middle).toBe('.WWWW.')
  // The mode would stay for the tests that follow, and they expect colours.
  await choose('pattern', 'RGB mode')
})

test('the zoomed and moved board is drawn on where the pointer is', async () => {
  const board = page().getByRole('application')
  const { x = 0, y = 0, width = 0, height = 0 } = (await board.boundingBox()) ?? {}
  const { mouse, keyboard } = page()
  const pixel = width / 56
  // The pointer rests on the middle of column 25, so that the zoom keeps this column under it.
  await board.hover({ position: { x: 25.5 * pixel, y: height / 2 } })
  await mouse.wheel(0, -100)
  await eventually(async () => (await board.locator('canvas').boundingBox())?.width).toBeGreaterThan(1.9 * width)
  // Five pixels to the left, each twice as wide now.
  await keyboard.down(' ')
  await mouse.down()
  await mouse.move(x + 15.5 * pixel, y + height / 2)
  await mouse.up()
  await keyboard.up(' ')
  // Moving by ten old pixels is five of the doubled ones, so the pointer is now over column 30
  // instead of 25. Half the height is row 4 of 9. The new dot is the last letter of middle. Mouse
  // moves count from the corner of the page, hence the x and y of the board.
  await mouse.click(x + 25.5 * pixel, y + height / 2)
  await eventually(middle).toBe('.WWWWW')
})

test('a Chinese letter keeps its strokes apart', async () => {
  await button('Sketchpad frame').click()
  await page().getByRole('region', { name: 'Text to picture' }).getByRole('textbox').fill('田')
  await button('Confirm').click()
  // Takes 49 pixels of the first frame, columns 24 to 30 and rows 1 to 7, and cuts the string into
  // rows of seven.
  const rows = async () => (await pixels(24, 1, 7, 7)).map(lettersOf)[0]?.match(/.{7}/g)
  await eventually(rows).toEqual(['WWWWWWW', 'W..W..W', 'W..W..W', 'WWWWWWW', 'W..W..W', 'W..W..W', 'WWWWWWW'])
  await button('Upload file').click()
})

test('an input method shows its letters until the word is chosen, or given up without the dialog', async () => {
  const session = await page().context().newCDPSession(page())
  // Each step replaces the text still being composed, as typing on in an input method does. The
  // browser's protocol is used because ordinary key presses start no composition.
  async function compose(...steps: string[]) {
    for (const text of steps)
      await session.send('Input.imeSetComposition', { text, selectionStart: text.length, selectionEnd: text.length })
  }
  // Commits the word in place of what was being composed. Inside this test the name hides the
  // choose that selects from a list.
  const choose = (text: string) => session.send('Input.insertText', { text })

  const delay = page().getByRole('textbox', { name: 'Delayed' })
  await delay.click()
  await compose('１', '１２', '１２０')
  await choose('１２０')
  // The full-width digits have to arrive as plain ones.
  expect(await delay.inputValue()).toBe('120')
  // Puts back the delay that the table of pictures below expects where it names none.
  await delay.fill('100')

  await button('Sketchpad frame').click()
  const text = page().getByRole('region', { name: 'Text to picture' }).getByRole('textbox')
  await text.click()
  await compose('chuang', 'chuang qian', 'chuang qian ming yue')
  await choose('床前明月')
  expect(await text.inputValue()).toBe('床前明月')
  await text.fill('')
  await button('Upload file').click()

  await button('Login/Registration').click()
  await view('User').getByLabel('Email').click()
  await compose('ni')
  await press('Escape')
  await compose('')
  // This click gets through only if the first Escape ended the composition and left the dialog
  // open. With nothing being composed, the second Escape closes it.
  await view('User').getByLabel('Email').click()
  await press('Escape')
  await view('User').waitFor({ state: 'detached' })
})

// Each group of letters is one frame, followed by the delay where it isn't 100. In cleared.gif a
// frame loses what the one before drew, in growing.gif it keeps it. That file must stay last,
// because the refusals below compare with its three frames.
test.each([
  ['palette.png', 'RGB..W'],
  ['grey.png', '.W..W.'],
  ['deep.png', 'RGB..W'],
  ['greyAlpha.png', 'W..W..'],
  ['plain.bmp', 'RGB..W'],
  ['turned.jpg', '....WW'],
  ['cleared.gif', 'R..... ..G... .....B', '255'],
  ['restored.gif', 'WWWWWW WRWWWW WWWWBW', '100'],
  ['growing.gif', 'R..... R.G... R.G..B', '50'],
])('%s comes in as a viewer shows it', async (name, frames, delay = '100') => {
  await load(name)
  await eventually(middle).toBe(frames)
  expect(await page().getByRole('textbox', { name: 'Delayed' }).inputValue()).toBe(delay)
})

const cut = (name: string, length: number) => fixture(name).subarray(0, length)
/**
 * Two hex digits make a byte, so 204e204e overwrites bytes 6 to 9. The fixture is read anew at
 * each call, so the change stays in this one copy.
 */
const patched = (name: string, at: number, hex: string) => fixture(name).fill(hex, at, at + hex.length / 2, 'hex')
const INVALID = 'The picture is invalid'
const TOO_LARGE = 'This image has too much memory'

// The huge files state 20000 pixels each way in their headers: 4e20, low byte first in a GIF and
// high byte first in a PNG. In announced.gif the cut falls after the eight bytes of the last
// graphic control extension, so a frame is announced and never comes.
test.each([
  ['cut.gif', cut('stripes.gif', 300), INVALID],
  ['announced.gif', cut('growing.gif', fixture('growing.gif').lastIndexOf('21f904', 'hex') + 8), INVALID],
  ['huge.gif', patched('growing.gif', 6, '204e204e'), TOO_LARGE],
  ['cut.jpeg', cut('photo.jpg', 500), INVALID],
  ['huge.png', patched('grey.png', 16, '00004e2000004e20'), TOO_LARGE],
  ['cut.png', cut('deep.png', 55), INVALID],
  ['text.png', Buffer.from('no picture'), 'The picture format is not supported'],
])('%s is refused, and the frames stay', async (name, file, message) => {
  await load(name, file)
  await eventually(() => toast('').textContent()).toContain(message)
  // A refused file must not have touched the frames of growing.gif.
  expect(await middle()).toBe('R..... R.G... R.G..B')
})

test('what is saved is what the board shows, and goes from the list to the screen', async () => {
  await button('Preview gif').click()
  await view('PreviewPic').getByRole('button').click()
  await button('Upload gif').click()
  await eventually(() => Promise.all([0, 1, 2].map((at) => held(small, at, 6)))).toEqual(['R.....', 'R.G...', 'R.G..B'])
  await view('Progress').waitFor({ state: 'detached' })
  await button('Sketchpad frame').click()
  // The first of the three frames goes, so the work is saved with the remaining two.
  await button('Delete current frame').click()
  await button('Upload file').click()
  await button('Save all frames to my work').click()
  await toast('Saved').waitFor()

  // Replaces the frames on the board, so that what is written and opened below can only come from
  // the saved work. The check allows red values from 112 to 143, which divided by 32 round to 4.
  await load('stripes.gif')
  // Thin black and white stripes shrink to grey.
  await eventually(async () => (await pixels(28, 4, 1)).map(([grey = 0]) => Math.round((grey >> 16) / 32))).toEqual([4])

  await button('My work').click()
  await button('Write: Unnamed').click()
  await eventually(async () => [await held(small, 0, 6), await held(small, 1, 6)]).toEqual(['R.G...', 'R.G..B'])
  await view('Progress').waitFor({ state: 'detached' })
  await button('Unnamed').click()
  await eventually(middle).toBe('R.G... R.G..B')
  await button('My work').click()
  await button('Rename: Unnamed').click()
  await page().getByRole('main').getByRole('textbox').fill('Dots')
  // A hand holds the button for a while.
  await button('Rename: Unnamed').click({ delay: 300 })
  await button('Delete: Dots').waitFor()
  // The click that ends the renaming must not open the text box again, however long the button is
  // held.
  expect(await page().getByRole('main').getByRole('textbox').count()).toBe(0)
  await button('Delete: Dots').click()
})

test('frames that came from a smaller screen are saved at the size of the present one', async () => {
  await openBoard(LARGE)
  await button('frames: 2').click()
  // A dot far outside the 56 x 9 pixels that the frames came with. It would be lost if they were
  // saved at their old size.
  await drag(240, [200, 100])
  await button('Save all frames to my work').click()
  await idle()
  await button('Sketchpad frame').click()
  await button('Delete all frames').click()
  await button('My work').click()
  await button('Unnamed').click()
  await eventually(async () => (await pixels(199, 99, 3, 3)).map((frame) => lettersOf(frame).includes('W'))).toEqual([
    false,
    true,
  ])
  // Enlarging leaves the old pixels where they were, counted from the top left corner.
  expect(await middle()).toBe('R.G... R.G..B')
})

test('a picture goes to the slot that was chosen', async () => {
  await button('Upload file').click()
  await choose('static layers', '3')
  await button('Upload current frame').click()
  const isFilled = async (slot: number) => !!(await devices().picture(large, `screen/${slot}`))
  // The list counts the slots from 1 and the memory from 0, so 3 fills the last of these and
  // leaves the others empty.
  await eventually(() => Promise.all([0, 1, 2].map(isFilled))).toEqual([false, false, true])
  await view('Progress').waitFor({ state: 'detached' })
})

test('a screen of dots gets a picture in black and white', async () => {
  await openBoard(DOTS)
  await load('palette.png')
  await button('Upload file').click()
  await button('Upload current frame').click()
  // Green and white are bright; the picture lies in row 23, from column 29 on.
  const lit = async () => (await devices().picture(dots, 'screen/0'))?.flatMap((byte, at) => (byte ? [[at, byte]] : []))
  // A byte holds eight dots of a column, and 64 bytes make a band. Row 23 is the last row of band
  // 2, hence bit 0x80. Green at column 30 and white at column 34 give bytes 158 and 162; red and
  // blue stay dark.
  await eventually(lit).toEqual([
    [2 * 64 + 30, 0x80],
    [2 * 64 + 34, 0x80],
  ])
  // The choice of the slot has stayed.
  expect((await devices().written(dots)).findLast(([command]) => command === 0x24)?.[5]).toBe(2)
})

test('the still parts of a GIF stay as they are there, when something bright comes into it', async () => {
  // The test before ends while its upload may still be running.
  await view('Progress').waitFor({ state: 'detached' })
  // Black, dark grey and light grey, and in the second frame white beside them.
  await load('flash.gif')
  // Dark grey stays dark and light grey stays lit in both frames. A limit between dark and bright
  // taken from each frame alone could shift when the white comes in.
  await eventually(async () => (await pixels(29, 23, 6)).map(lettersOf)).toEqual(['..W...', '..WW..'])
})

test('the screen gets system information until it is stopped', async () => {
  // The first byte of each report. Reading empties the record, so a report is seen once.
  const sent = async () => (await commands(dots)).map((command) => command.slice(0, 2))
  /** What was on its way arrives before the time. */
  async function untilClockIsSet() {
    // Gathers over several reads, because a report taken by an earlier read doesn't come back.
    // While nothing has arrived, push returns 0 and the polling goes on.
    const all: string[] = []
    await button('Adjust screen time').click()
    await eventually(async () => all.push(...(await sent())) && all.includes('28')).toBe(true)
    return all
  }
  await view('Progress').waitFor({ state: 'detached' })
  // Has to come before the upload, so that the timers it starts are under the test's control.
  await page().clock.install()
  await button('upload').click()
  await eventually(sent).toContain('22')
  await button('Stop').click()
  // Setting the time flushes out the reports that were still under way when Stop was clicked. Then
  // three seconds of the page's timers pass, and a second setting must find nothing but its own
  // report.
  await untilClockIsSet()
  await page().clock.runFor(3000)
  expect(await untilClockIsSet()).toEqual(['28'])
  expect(application().pageErrors).toEqual([])
})
