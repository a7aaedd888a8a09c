// Draws the pictures of the interface and of the company into the tree, from an icon set and the shapes below.
// Run it after a change here: `node scripts/images.mjs`. The build takes the files as they are.
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import { chromium } from 'playwright-core'
import { installBrowser } from './setup.mjs'

const root = join(import.meta.dirname, '..')
const iconSet = join(root, 'node_modules/@tabler/icons/icons/outline')
const images = join(root, 'src/page/res/img')
const company = join(root, 'company/company_lintaver')

const ACCENT = '#23f9e2'
const GREY = '#a4a4a4'
const WHITE = '#ffffff'

/** The lines of an icon of 24 x 24. */
const icon = (name) =>
  readFileSync(join(iconSet, `${name}.svg`), 'utf8')
    .match(/<path d=.*?>/g)
    .join('')

const svg = (width, height, content, attributes = '') =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}" ${attributes}>${content}</svg>\n`

const line = (colour, width = 1.6) =>
  `fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"`

const lineIcon = (content, colour, width) => svg(24, 24, content, line(colour, width))

function save(file, text) {
  const path = join(images, `${file}.svg`)
  mkdirSync(dirname(path), { recursive: true })
  writeFileSync(path, text)
}

/** A small keyboard below a sign of how it is connected. */
const keyboardWith = (sign) =>
  `<rect x="2" y="11" width="20" height="11" rx="2"/><path d="M6 15v.01M10 15v.01M14 15v.01M18 15v.01M8 18.5h8"/>${sign}`

/** Pictures of buttons, each in the colours of three states. */
const buttons = {
  bottom_configure: icon('chevron-up'),
  bottom_delete: icon('trash'),
  bottom_keyboard: keyboardWith('<path d="M12 11v-3a2 2 0 0 1 2 -2h1a2 2 0 0 0 2 -2v-2"/>'),
  bottom_keyboard_24g: keyboardWith('<path d="M12 8v.01M9.2 5.6a4 4 0 0 1 5.6 0M6.8 3a7.4 7.4 0 0 1 10.4 0"/>'),
  bottom_keyboard_blue: keyboardWith('<path d="M9.5 2.8l5 3.8l-2.5 2v-7.6l2.5 2l-5 3.8"/>'),
  bottom_mouse: icon('mouse'),
  bottom_rename: icon('pencil'),
  bottom_share: icon('share'),
  close: icon('x'),
  cloud_download: icon('cloud-download'),
  dislike: icon('thumb-down'),
  folder_close: icon('folders'),
  help: icon('help-circle'),
  keyboard_kc: icon('keyboard'),
  leftbar_recovery: icon('restore'),
  like: icon('thumb-up'),
  minimize: icon('minus'),
  mywork_load: icon('upload'),
  new_folder: icon('folder-plus'),
  new_macro: icon('file-plus'),
  report: icon('flag'),
  return: icon('arrow-left'),
  set_top: icon('pin'),
  arrow_down_top: icon('arrow-bar-down'),
  arrow_down_bottom: icon('arrow-bar-to-down'),
  arrow_up_bottom: icon('arrow-bar-up'),
  arrow_up_top: icon('arrow-bar-to-up'),
  m_comfort: icon('feather'),
  m_custom: icon('adjustments-horizontal'),
  m_gaming: icon('device-gamepad-2'),
  m_sensitive: icon('bolt'),
}

/** Pictures of the main tabs, which stand on the accent colour while chosen. */
const tabs = {
  leftbar_home: icon('building-store'),
  leftbar_magnetism: icon('magnet'),
  leftbar_programme: icon('sparkles'),
  topbar_edit: icon('list-numbers'),
  topbar_home: icon('keyboard'),
  topbar_instagram: icon('photo-share'),
  topbar_light: icon('bulb'),
  topbar_paint: icon('brush'),
  topbar_personal: icon('user-circle'),
  topbar_programme: icon('share'),
  topbar_support: icon('headset'),
}

const states = (set, colours) => {
  for (const [name, content] of Object.entries(set))
    for (const [state, colour] of Object.entries(colours)) save(`${name}/${state}`, lineIcon(content, colour))
}

/** The balloon over a slider, 19 x 24, with room for a black figure. */
const balloon = (colour) =>
  svg(
    19,
    24,
    `<path d="M9.5 23.5l-3.5 -5h-2.5a3 3 0 0 1 -3 -3v-12a3 3 0 0 1 3 -3h12a3 3 0 0 1 3 3v12a3 3 0 0 1 -3 3h-2.5z" fill="${colour}"/>`,
  )

/** `level` of 5 bars are lit. */
const battery = (level) =>
  lineIcon(
    icon('battery') +
      Array.from({ length: level }, (_, bar) => `<path d="M${6.5 + bar * 2.4} 10.2v3.6" stroke="${ACCENT}"/>`).join(''),
    GREY,
    1.2,
  )

/** A mouse of 11 x 17 with one button lit. */
const mouseButton = (lit) =>
  svg(
    11,
    17,
    `<rect x=".6" y=".6" width="9.8" height="15.8" rx="4.9" fill="none" stroke="${GREY}" stroke-width="1.1"/><path d="M5.5 .6v6.4M.6 7h9.8" stroke="${GREY}" stroke-width=".8"/><path d="${lit}" fill="${ACCENT}"/>`,
  )

/** A pointer whose point is at (10, 25). */
const pointer = (name) =>
  svg(
    36,
    36,
    `<g transform="translate(6 5)"><g ${line('#000000', 4)}>${icon(name)}</g><g ${line(WHITE, 1.8)}>${icon(name)}</g></g>`,
  )

/** A magnetic key switch of 100 x 129, seen from the side. */
const keySwitch = `<g stroke="#6c6c6c" stroke-width="1.5" stroke-linejoin="round"><path d="M30 118v9M70 118v9" stroke="#bcc2cc" stroke-width="4"/><path d="M12 78h76v34a6 6 0 0 1 -6 6h-64a6 6 0 0 1 -6 -6z" fill="#262626"/><path d="M28 32h44l12 36h-68z" fill="#3a3a3a"/><rect x="4" y="68" width="92" height="10" rx="3" fill="#4a4a4a"/></g>`

const defaultMouse = svg(
  186,
  366,
  `<defs><linearGradient id="b" x2="0" y2="1"><stop stop-color="#3b3b3b"/><stop offset="1" stop-color="#1d1d1d"/></linearGradient></defs>
<path d="M93 3c50 0 74 26 78 74c3 36 -3 60 -4 100c-1 36 14 62 14 104c0 54 -34 82 -88 82s-88 -28 -88 -82c0 -42 15 -68 14 -104c-1 -40 -7 -64 -4 -100c4 -48 28 -74 78 -74z" fill="url(#b)" stroke="#6c6c6c" stroke-width="2"/>
<path d="M93 3v28M93 105v52M17 157c48 14 104 14 152 0" fill="none" stroke="#0c0c0c" stroke-width="2.5"/>
<rect x="80" y="32" width="26" height="72" rx="13" fill="#121212" stroke="#6c6c6c"/>
<rect x="86" y="44" width="14" height="48" rx="7" fill="#2e2e2e" stroke="${ACCENT}"/>
<path d="M86 56h14M86 64h14M86 72h14M86 80h14" stroke="#121212" stroke-width="2"/>
<rect x="87" y="118" width="12" height="26" rx="6" fill="#2e2e2e" stroke="#6c6c6c"/>
<path d="M17 130c2 18 2 30 1 46M17 186c-1 16 -5 28 -8 42" fill="none" stroke="#8a8a8a" stroke-width="7" stroke-linecap="round"/>
<path d="M60 318c20 12 46 12 66 0" fill="none" stroke="${ACCENT}" stroke-width="3" stroke-linecap="round"/>`,
)

/** A keycap with the first letter. */
const emblem = `<rect x="3" y="3" width="42" height="42" rx="9" fill="#1c1c1c" stroke="${ACCENT}" stroke-width="3"/><path d="M17 13v20h15" fill="none" stroke="${ACCENT}" stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/>`

/** LINTAVER, in letters of 14 x 20. */
const letters = [
  'M0 0v20h12',
  'M0 0v20',
  'M0 20v-20l13 20v-20',
  'M0 0h14M7 0v20',
  'M0 20l7.5 -20l7.5 20M3 13h9',
  'M0 0l7.5 20l7.5 -20',
  'M12 0h-12v20h12M0 10h10',
  'M0 20v-20h8a5.5 5.5 0 0 1 0 11h-8M7 11l6 9',
]
const advance = [18, 7, 21, 19, 20, 21, 19, 14]
let pen = 0
const wordmark = letters
  .map((d, i) => {
    const glyph = `<path transform="translate(${pen} 0)" d="${d}"/>`
    pen += advance[i]
    return glyph
  })
  .join('')
const named = svg(208, 48, `${emblem}<g transform="translate(62 14)" ${line(WHITE, 2.6)}>${wordmark}</g>`)
const mark = svg(48, 48, emblem)

async function saveCompanyPictures() {
  mkdirSync(company, { recursive: true })
  const browser = await chromium.launch({ executablePath: await installBrowser(), args: ['--no-sandbox'] })
  const page = await browser.newPage()
  const draw = async (name, picture, width) => {
    const [, w, h] = picture.match(/width="(\d+)" height="(\d+)"/).map(Number)
    const height = Math.round((width * h) / w)
    await page.setViewportSize({ width, height })
    await page.setContent(
      `<style>body{margin:0}svg{display:block;width:${width}px;height:${height}px}</style>${picture}`,
    )
    await page.screenshot({ path: join(company, `${name}.png`), omitBackground: true })
  }
  await draw('icon', mark, 256)
  await draw('APP', mark, 36)
  await draw('login_logo', mark, 68)
  await draw('topnav_logo', named, 416)
  await draw('default_logo', named, 832)
  await browser.close()
}

rmSync(images, { recursive: true, force: true })

states(buttons, { normal: GREY, hover: WHITE, active: ACCENT })
states(tabs, { normal: GREY, hover: WHITE, active: WHITE })
for (const [state, colour] of Object.entries({ normal: WHITE, hover: WHITE, active: ACCENT }))
  save(`light_frame/${state}`, balloon(colour))
for (const level of [0, 1, 2, 3, 4, 5]) save(`battery/battery_${level * 20}`, battery(level))

save('default_mouse', defaultMouse)
save('edit_folder', lineIcon(icon('folder'), GREY))
save('eraser', pointer('eraser'))
save('paint', pointer('pencil'))
save('left_mouse_key', mouseButton('M4.9 1.3v5.1h-3.6v-1.2a4 4 0 0 1 3.6 -3.9z'))
save('right_mouse_key', mouseButton('M6.1 1.3v5.1h3.6v-1.2a4 4 0 0 0 -3.6 -3.9z'))
save('middle_mouse_key', mouseButton('M4.5 2.5h2v3.5h-2z'))
save('mouse_keyUp', mouseButton('M0 7.8h2.4v2.4h-2.4z'))
save('mouse_keydown', mouseButton('M0 10.8h2.4v2.4h-2.4z'))
save('trigger_add', lineIcon(icon('plus'), GREY))
// The top bar turns this one by a quarter.
save('top_charge', lineIcon(`<g transform="rotate(-90 12 12)">${icon('bolt')}</g>`, WHITE))
save('loading', lineIcon(icon('loader-2'), ACCENT))
const stem = `<path d="M36 32v-20h8v-6h12v6h8v20z" fill="${ACCENT}"/>`
save('shaft', svg(100, 129, keySwitch + stem))
// The travel bar, 26 x 80, stands in the opening.
const opening = '<rect x="50" y="24" width="30" height="84" rx="3" fill="#121212" stroke="#6c6c6c"/>'
save('shaft_empty', svg(130, 130, `<g transform="translate(15 1)">${keySwitch}</g>${opening}`))

await saveCompanyPictures()
