import { mkdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { rm, utimes } from 'node:fs/promises'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'

const folder = join(import.meta.dirname, '../.cache')
/** Names the processes at work, and is touched every second. */
const holder = join(folder, 'at-work')
/** After so long without a touch, a number in it may be another process's by now. */
const SILENCE = 30_000

function isAlive(pid) {
  try {
    return process.kill(Number(pid), 0)
  } catch (error) {
    // Another user's.
    return error.code === 'EPERM'
  }
}

/** How often in a row it was found silent. Once is no sign: the computer may have slept. */
let silentLooks = 0

/** False for one that was killed and left its file behind. */
function isAtWork() {
  try {
    // A date in the future is of a clock that was put back since.
    const isSilent = Math.abs(Date.now() - statSync(holder).mtimeMs) > SILENCE
    silentLooks = isSilent ? silentLooks + 1 : 0
    return silentLooks < 10 && readFileSync(holder, 'utf8').split(' ').some(isAlive)
  } catch {
    return false
  }
}

/** Two commands that install or build at once would take each other's files away: the second waits for the first. */
export async function inTurn(work) {
  mkdirSync(folder, { recursive: true })
  for (let isTold = false; ; ) {
    try {
      writeFileSync(holder, String(process.pid), { flag: 'wx' })
      break
    } catch (error) {
      if (error.code !== 'EEXIST') throw error
    }
    if (!isAtWork()) await rm(holder, { force: true })
    else if (!isTold) {
      console.log('Waiting for another command that installs or builds …')
      isTold = true
    }
    // Also after a removal, as others may be at the same one.
    await sleep(500)
  }
  const touch = setInterval(() => utimes(holder, new Date(), new Date()).catch(() => {}), 1000)
  try {
    return await work()
  } finally {
    clearInterval(touch)
    await rm(holder, { force: true })
  }
}

/** For a child that would go on if this process were killed. */
export const holdTurnFor = ({ pid }) => writeFileSync(holder, `${process.pid} ${pid}`)
