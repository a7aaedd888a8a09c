import { CheckSumType, DangleDevType, type WQDev } from '../src/contract/driver.ts'
import { connect } from '../src/page/connect.ts'

/** Runs in the real page: how long each exchange of one report takes through the desktop process, in milliseconds. */
async function exchanges(times: number): Promise<number[]> {
  const { desktop, on } = await connect()
  const { deviceService } = desktop
  const listed = new Promise<WQDev[]>((resolve) => on('deviceList', resolve))
  await deviceService.watch()
  const path = (await listed).flatMap(({ dev }) => dev?.path ?? [])[0] ?? ''
  const version = new Uint8Array(64).fill(0x80, 0, 1)
  const taken: number[] = []
  for (let time = 0; time < times; time++) {
    const began = performance.now()
    await deviceService.sendMsg(path, version, CheckSumType.BIT7, DangleDevType.DANGLEDEVTYPENONE)
    const reply = await deviceService.readMsg(path)
    taken.push(performance.now() - began)
    if (!reply?.length) throw new Error(`No reply from ${path}.`)
  }
  return taken
}

Object.assign(globalThis, { exchanges })
