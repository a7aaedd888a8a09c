import { spawn } from 'node:child_process'
import { existsSync, mkdirSync, readFileSync } from 'node:fs'
import { rm } from 'node:fs/promises'
import { join } from 'node:path'
import { installBrowser, installDisplay, installPackages } from './setup.mjs'

const root = join(import.meta.dirname, '..')
/** A package's command, run by Node.js itself: what stands in `node_modules/.bin` can't be spawned on Windows. */
function tool(name, ...words) {
  const folder = join(root, 'node_modules', { tsc: 'typescript', biome: '@biomejs/biome' }[name] ?? name)
  const { bin } = JSON.parse(readFileSync(join(folder, 'package.json'), 'utf8'))
  return [process.execPath, join(folder, bin[name]), ...words]
}
const vitest = (project) =>
  tool(
    'vitest',
    'run',
    '--project',
    project,
    '--reporter=default',
    '--reporter=json',
    `--outputFile=${report(project)}`,
  )
const report = (project) => join(root, '.cache', `${project}.json`)

const totals = { passed: 0, failed: 0 }

/** Runs one check, prints its output if it failed, and adds its tests, or itself, to the totals. */
async function check(name, [command, ...words], project) {
  const began = performance.now()
  const child = spawn(command, words, {
    cwd: root,
    stdio: ['ignore', 'pipe', 'pipe'],
    env: { ...process.env, FORCE_COLOR: '0' },
  })
  const output = []
  child.stdout.on('data', (bytes) => output.push(bytes))
  child.stderr.on('data', (bytes) => output.push(bytes))
  const ok = await new Promise((resolve) => {
    child.on('error', (error) => {
      output.push(Buffer.from(String(error)))
      resolve(false)
    })
    child.on('close', (code) => resolve(code === 0))
  })
  const tests = project && existsSync(report(project)) ? JSON.parse(readFileSync(report(project), 'utf8')) : undefined
  totals.passed += tests?.numPassedTests ?? (ok ? 1 : 0)
  totals.failed += Math.max(tests?.numFailedTests ?? 0, ok ? 0 : 1)
  const seconds = ((performance.now() - began) / 1000).toFixed(1)
  console.log(`${ok ? 'ok    ' : 'FAILED'}  ${name}${tests ? `, ${tests.numPassedTests} tests` : ''} (${seconds} s)`)
  if (!ok) console.log(Buffer.concat(output).toString())
  return ok
}

await installPackages({ forChecks: true })
await installBrowser()
const noDisplay = installDisplay()
if (noDisplay) {
  process.env.NO_VIRTUAL_DISPLAY = noDisplay
  console.log(`${process.env.CI ? 'FAILED ' : 'skipped'} the tests of the real window: ${noDisplay}`)
  if (process.env.CI) totals.failed += 1
}
mkdirSync(join(root, '.cache'), { recursive: true })
for (const project of ['unit', 'browser']) await rm(report(project), { force: true })

const [, , , built] = await Promise.all([
  check('types', tool('tsc', '--build')),
  check('lint', tool('biome', 'check', '.')),
  check('unit tests', vitest('unit'), 'unit'),
  check('build', [process.execPath, 'scripts/build.mjs', '--for-tests']),
])
if (built) await check('in the browser', vitest('browser'), 'browser')

console.log(`${totals.passed} passed, ${totals.failed} failed`)
process.exitCode = totals.failed > 0 ? 1 : 0
