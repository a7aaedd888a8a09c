import { createHash } from 'node:crypto'
import { chmodSync, existsSync, mkdirSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
// On Windows, below a folder such as "Büro", `cpSync` ends some versions of Node.js and `rmSync` removes nothing.
import { cp, readFile, rm } from 'node:fs/promises'
import { basename, join, relative } from 'node:path'
import { inTurn } from './inTurn.mjs'

const root = join(import.meta.dirname, '..')
/** The tests have a build of their own, which a company's settings and its native device service don't reach. */
const [settingsFolder, programFolder] = process.argv.includes('--for-tests')
  ? [join(root, 'test/settings'), join(root, '.cache/program')]
  : [root, join(root, 'dist')]
const settings = ['APP_VERSION.json', 'CurrentCompany.json', 'SERVICES.json', 'FIRMWARE.json']
const watched = [
  ...settings.map((file) => join(settingsFolder, file)),
  ...['company', 'src', 'scripts/build.mjs', 'vite.config.ts', 'package-lock.json'].map((source) => join(root, source)),
]

/** Changes whenever a source file does. */
function fingerprint() {
  const hash = createHash('sha256')
  for (const path of watched) {
    const files = statSync(path).isDirectory() ? readdirSync(path, { recursive: true }).sort() : ['']
    for (const file of files) {
      if (/\.test\.tsx?$/.test(file)) continue
      const { mtimeMs, size } = statSync(join(path, file))
      hash.update(`${relative(root, path)}/${file} ${size} ${mtimeMs}\n`)
    }
  }
  return hash.digest('hex')
}

/** Imports ending in "?raw" are the file's text, as in the page's build. */
const rawText = {
  name: 'raw text',
  setup(build) {
    build.onResolve({ filter: /\?raw$/ }, ({ path, resolveDir }) => ({
      path: join(resolveDir, path.replace('?raw', '')),
      namespace: 'raw',
    }))
    build.onLoad({ filter: /./, namespace: 'raw' }, async ({ path }) => ({
      contents: await readFile(path, 'utf8'),
      loader: 'text',
    }))
  },
}

/** The stand-in imports settings: it gets those of this build. */
const ownSettings = {
  name: 'own settings',
  setup(build) {
    build.onResolve({ filter: /\.json$/ }, ({ path }) =>
      settings.includes(basename(path)) ? { path: join(settingsFolder, basename(path)) } : undefined,
    )
  },
}

const isSame = (file, copy) => existsSync(copy) && readFileSync(copy).equals(readFileSync(file))

/** The database's machine code can't be bundled: it lies beside the program, which then runs from any folder. */
async function copyNativePackages() {
  const packages = join(root, 'node_modules')
  const native = readdirSync(join(packages, '@libsql')).filter((name) => name.startsWith(process.platform))
  for (const name of ['libsql', '@neon-rs/load', 'detect-libc', ...native.map((name) => `@libsql/${name}`)])
    await cp(join(packages, name), join(programFolder, 'node_modules', name), {
      recursive: true,
      // On Windows a running application holds its copy.
      filter: (file, copy) => !file.endsWith('.node') || !isSame(file, copy),
    })
}

/** The program that shows the tray icon on this system. Its package brings it without the run bit. */
async function copyTrayProgram() {
  const [system, ending] = process.platform === 'win32' ? ['windows', '.exe'] : [process.platform, '']
  const shipped = join(root, 'node_modules/systray2/traybin', `tray_${system}_release${ending}`)
  const copy = join(programFolder, `tray${ending}`)
  // A running application holds its copy.
  if (!existsSync(shipped) || isSame(shipped, copy)) return
  await cp(shipped, copy)
  chmodSync(copy, 0o755)
}

const deviceService = join(programFolder, 'vex_driver')
const scriptStart = '#!/usr/bin/env node'
/** Its copy in the data folder may lie under a package.json that makes a module of it, which has no `require`. */
const ownRequire = `"use strict";var require=process.getBuiltinModule('node:module').createRequire(process.execPath);`
/** False once somebody has put the native device service in its place. */
const simulatesDevices = () =>
  !existsSync(deviceService) || readFileSync(deviceService, 'latin1').startsWith(scriptStart)

const readJson = (path) => JSON.parse(readFileSync(path, 'utf8'))

/** Begins the program folder anew, with this build's settings. A native device service and the user's language stay. */
async function renewFolder() {
  const { currentCompany } = readJson(join(settingsFolder, 'CurrentCompany.json'))
  const company = join('company', `company_${currentCompany}`)
  const configPath = join(company, 'CONFIG.json')
  const config = readJson(join(root, configPath))
  if (config.company !== currentCompany) throw new Error(`"company" in ${configPath} must be "${currentCompany}".`)
  const built = join(programFolder, configPath)
  const { blockCloud, click } = existsSync(built) ? readJson(built) : {}

  mkdirSync(programFolder, { recursive: true })
  for (const name of readdirSync(programFolder))
    if (!/^((vex_driver|tray)(\.exe)?|node_modules)$/.test(name))
      await rm(join(programFolder, name), { recursive: true })
  writeFileSync(join(programFolder, 'package.json'), '{ "type": "commonjs" }')
  for (const file of settings) await cp(join(settingsFolder, file), join(programFolder, file))
  await cp(join(root, company), join(programFolder, company), { recursive: true })
  if (click && !config.singleLanguage) writeFileSync(built, JSON.stringify({ ...config, blockCloud, click }, null, 4))
}

async function build() {
  // Vite would otherwise follow the caller's setting, and bundle React's development version.
  process.env.NODE_ENV = 'production'
  const [{ build: bundle }, { build: buildPage }] = await Promise.all([import('esbuild'), import('vite')])
  const forNode = {
    bundle: true,
    platform: 'node',
    target: 'node20',
    minifySyntax: true,
    minifyWhitespace: true,
    plugins: [rawText, ownSettings],
    logLevel: 'warning',
  }
  // Last, so that a running application keeps its files where what it holds must be replaced and can't be.
  await copyNativePackages()
  await copyTrayProgram()
  await renewFolder()
  await Promise.all([
    buildPage({
      root: join(root, 'src/page'),
      configFile: join(root, 'vite.config.ts'),
      build: { outDir: join(programFolder, 'page') },
      logLevel: 'warn',
    }),
    bundle({
      ...forNode,
      entryPoints: [join(root, 'src/desktop/main.ts')],
      outfile: join(programFolder, 'main.mjs'),
      format: 'esm',
      external: ['libsql'],
      banner: {
        js: "import { createRequire as requireFrom } from 'node:module'; const require = requireFrom(import.meta.url);",
      },
    }),
    simulatesDevices() &&
      bundle({
        ...forNode,
        entryPoints: [join(root, 'src/standIn/index.ts')],
        outfile: deviceService,
        format: 'cjs',
        banner: { js: `${scriptStart}\n${ownRequire}` },
      }),
  ])
  chmodSync(deviceService, 0o755)
}

const stamp = join(programFolder, '.built')

/** False when a source has changed since the program folder was built, or the device service was taken away. */
export const isBuilt = (sources = fingerprint()) =>
  existsSync(deviceService) && existsSync(stamp) && readFileSync(stamp, 'utf8') === sources

async function main() {
  const sources = fingerprint()
  if (isBuilt(sources)) return
  await rm(stamp, { force: true })
  await build()
  writeFileSync(stamp, sources)
}

if (process.argv[1] === import.meta.filename)
  inTurn(main).catch((error) => {
    console.error(error.message)
    process.exitCode = 1
  })
