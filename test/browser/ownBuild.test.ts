import { execFile } from 'node:child_process'
import { cp, mkdtemp, readdir, readFile, rm, symlink, writeFile } from 'node:fs/promises'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { promisify } from 'node:util'
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { supportDev } from '../../src/catalogue/supportDev.ts'
import { type CompanyConfig, readJson } from '../../src/desktop/appConfig.ts'
import { changeLanguage } from '../../src/desktop/changeLanguage.ts'
import { copySettings } from '../support/settings.ts'
import { Application } from './application.ts'
import { retry } from './display.ts'
import { eventually } from './user.ts'

const root = join(import.meta.dirname, '../..')
const COMPANY = 'company/company_invented'
const CONFIG = `${COMPANY}/CONFIG.json`

// A build takes long beside the other tests.
vi.setConfig({ testTimeout: 300_000 })

/** A copy of the sources, in which the tests do what `docs/own-build.md` says. */
let sources: string
const at = (path: string) => join(sources, path)
const build = () => promisify(execFile)(process.execPath, ['scripts/build.mjs'], { cwd: sources })
const configure = (changes: Partial<CompanyConfig>) =>
  writeFile(at(CONFIG), JSON.stringify({ ...readJson<CompanyConfig>(at(CONFIG)), ...changes }))

async function insert(file: string, before: string, text: string) {
  const source = await readFile(at(file), 'utf8')
  expect(source).toContain(before)
  await writeFile(at(file), source.replace(before, `${text}\n${before}`))
}

beforeEach(async () => {
  sources = await mkdtemp(join(tmpdir(), 'sources-'))
  const files = ['src', 'scripts', 'package.json', 'package-lock.json', 'tsconfig.base.json', 'vite.config.ts']
  for (const file of files) await cp(join(root, file), at(file), { recursive: true })
  await symlink(join(root, 'node_modules'), at('node_modules'), 'junction')
  await copySettings(sources)
  await cp(at('company/company_lintaver'), at(COMPANY), { recursive: true })
  await writeFile(at('CurrentCompany.json'), '{ "currentCompany": "invented" }')
  await configure({ company: 'invented', displayName: 'ERFUNDEN' })
})
afterEach(() => rm(sources, { recursive: true }))

test("a company's keyboard appears, in the company's language, and takes a key", async () => {
  const id = Math.max(...supportDev.map((row) => row.id)) + 1
  const model = `qv500_invented_${id}`
  await configure({ language: ['德语'], singleLanguage: true })
  await writeFile(
    at('src/catalogue/boards/invented.ts'),
    `import { board } from './board.ts'
     import { wiredRows } from './wiring.ts'
     export const INVENTED = { invented: board(wiredRows('W Q', 'A'), 'Q W A') }`,
  )
  await insert('src/catalogue/boards/boards.ts', 'export const BOARDS', "import { INVENTED } from './invented.ts'")
  await insert('src/catalogue/boards/boards.ts', '...FIRST_LINES', '...INVENTED,')
  await insert(
    'src/catalogue/models/supportQV500Dev.ts',
    '...qv500MakerSeries',
    `{ wired: { vid: 0xfffe, pid: 1 }, driver, models: { invented: ['${model}'] } },`,
  )
  await build()

  const application = await Application.start({ program: at('dist') })
  onTestFinished(() => application.close())
  const { page } = application
  await page.getByRole('heading', { name: /^Willkommen.*ERFUNDEN/ }).waitFor()
  await retry(() => application.order('plug', model))
  await page.getByRole('button', { name: 'Einstellungen öffnen' }).click()
  await page.getByRole('main').getByRole('button', { name: 'A', exact: true }).click()
  await page.getByRole('dialog').getByRole('textbox').press('b')
  await page.getByRole('dialog').getByRole('button', { name: 'OK', exact: true }).click()

  const matrix = async () => JSON.parse((await application.order('memory', model, 'matrix/0')).stdout)
  // W as it was, and B in the place of A.
  await eventually(async () => (await matrix()).slice(0, 8)).toEqual([0, 0, 26, 0, 0, 0, 5, 0])
  expect(application.pageErrors).toEqual([])
})

test('a build holds what the sources have, a native device service and a chosen language', async () => {
  const language = () => readJson<CompanyConfig>(at(`dist/${CONFIG}`)).blockCloud
  await writeFile(at(`${COMPANY}/sale.png`), '')
  await build()
  await writeFile(at('dist/vex_driver'), '\x7fELF')
  await writeFile(at('dist/left.mjs'), '')
  await changeLanguage(at('dist'), '韩语', true)
  await rm(at(`${COMPANY}/sale.png`))
  await build()
  expect(await readdir(at('dist'))).not.toContain('left.mjs')
  expect(await readdir(at('dist/company'))).toEqual(['company_invented'])
  expect(await readdir(at(`dist/${COMPANY}`))).toEqual(await readdir(at(COMPANY)))
  expect(await readFile(at('dist/vex_driver'), 'utf8')).toBe('\x7fELF')
  expect(language()).toBe('韩语')

  // Neither a choice that can't be made any more, nor what a system chose, stands against the sources.
  await configure({ blockCloud: true, singleLanguage: true })
  await build()
  expect(language()).toBe(true)
  await configure({ blockCloud: '日语', singleLanguage: false })
  await build()
  expect(language()).toBe('日语')

  await configure({ company: 'lintaver' })
  await expect(build()).rejects.toThrow('must be "invented"')
})
