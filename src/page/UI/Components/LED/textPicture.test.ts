import { expect, test } from 'vitest'
import { colourAt, WHITE } from '../../../store/pictures/picture.ts'
import { GLYPHS } from './pixelFont.ts'
import { textPicture } from './textPicture.ts'

test.each([
  ['il', 7],
  ['ABCDE', 31],
  ['ABCDEFGHIJKLM', 79],
  ['a 1', 16],
])('"%s" is %i pixels wide', async (text, width) => {
  expect(await textPicture(text, 0xff0000)).toMatchObject({ width, height: 7 })
})

test('letters stand in the chosen colour, from the second column on', async () => {
  const { data, width } = await textPicture('L', 0x123456)
  const column = (x: number) =>
    [0, 1, 2, 3, 4, 5, 6].map((y) => Array.from(data.slice((y * width + x) * 4, (y * width + x) * 4 + 3)))
  expect(column(0)).toEqual(Array(7).fill([0, 0, 0]))
  expect(column(1)).toEqual(Array(7).fill([0x12, 0x34, 0x56]))
})

/** Lit dots as "#", row by row. */
async function dotsOf(text: string): Promise<string[]> {
  const picture = await textPicture(text, WHITE)
  return Array.from({ length: picture.height }, (_, y) =>
    Array.from({ length: picture.width }, (_, x) => (colourAt(picture, x, y) ? '#' : '.')).join(''),
  )
}

test('accents stand on their letters, however they were typed, and a capital makes room for them', async () => {
  expect(await dotsOf('Öçi\u0301й')).toEqual([
    '..#.#........#.#..#..',
    '............#...##...',
    '..###...###.#..#...#.',
    '.#...#.#....#..#..##.',
    '.#...#.#....#..#.#.#.',
    '.#...#..###.#..##..#.',
    '..###...#......#...#.',
  ])
})

// Here is no browser to draw the font, which lacks most of these.
test.each([
  ['Russian and Ukrainian', 'абвгґдеєёжзиіїйклмнопрстуфхцчшщъыьэюя'],
  ['Czech', 'aáčcdďeéěiínňoórřsštťuúůyýzž'],
  ['Turkish', 'cçgğiıoösşuü'],
  ['Western', 'aàáâãäåæcçeèéêëiìíîïnñoòóôõöœuùúûüyÿß'],
  ['Vietnamese', 'aàảãáạăằẳẵắặâầẩẫấậdđeèẻẽéẹêềểễếệiìỉĩíịoòỏõóọôồổỗốộơờởỡớợuùủũúụưừửữứựyỳỷỹýỵ'],
])('no two %s letters look alike', async (language, letters) => {
  const capitals = letters.replace('ß', '').toLocaleUpperCase(language === 'Turkish' ? 'tr' : 'en')
  for (const alphabet of [letters, capitals]) {
    const pictures = await Promise.all([...alphabet].map(async (letter) => (await dotsOf(letter)).join()))
    expect([...alphabet].filter((_, at) => pictures.indexOf(pictures[at] ?? '') !== at)).toEqual([])
  }
})

test('every letter has seven rows of one width', () => {
  for (const [letter, glyph] of Object.entries(GLYPHS)) {
    const widths = glyph.split(' ').map((row) => row.length)
    expect(widths, letter).toEqual(Array(7).fill(widths[0]))
  }
})
