/*
 * Starts the simulated device service in this process and drives it with the application's own
 * client, so what a test sends crosses the gRPC port to the simulated firmware and the answer
 * returns the same way. The start helper yields a service, its control and the collected events;
 * plug adds a device and binds the exchange functions to its path. Protocol answers are tables of
 * hex lines that one parametrised test replays in order, while the other tests follow state over
 * time: restarts, lists, faults and upgrades. What arrives by event is polled for, as it comes
 * after the call that caused it.
 */
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, expect, test, vi } from 'vitest'
import { CheckSumType, DangleDevType, type WQDev } from '../contract/driver.ts'
import { EventHub } from '../contract/events.ts'
import { DeviceService } from '../desktop/deviceService.ts'
import { DeviceProgram } from '../desktop/sdkAPI.ts'
import type { PlugOptions } from './control.ts'
import { guards } from './firmware/guards.ts'
import { connectControl, serveControl } from './remoteControl.ts'
import { type StandIn, type StandInOptions, startStandIn } from './service.ts'

const { BIT7, NONE } = CheckSumType
const { DANGLEDEVTYPENONE, KEYBOARD, MOUSE } = DangleDevType

const cleanUps: (() => unknown)[] = []
afterEach(async () => {
  // Taking the entries out first keeps a failing clean-up from running again after the next test.
  // The reverse order closes a client before its service, and removes a folder only after the
  // services that write into it have stopped.
  for (const cleanUp of cleanUps.splice(0).reverse()) await cleanUp()
})

/** The service with the application's own client at it, and what that has heard. */
async function start(options?: StandInOptions) {
  // Without options the service takes a free port and keeps no state file, so each test begins
  // with no device plugged in.
  const standIn = await startStandIn(options)
  const events = new EventHub()
  const client = new DeviceService(new DeviceProgram('', '', 0), standIn.port, events)
  cleanUps.push(
    () => standIn.stop(),
    () => client.close(),
  )
  const lists: WQDev[][] = []
  const vendor: number[][] = []
  const failures: string[] = []
  events.on('deviceList', (list) => lists.push(list))
  // Copied into a plain array, so that whole reports compare with number literals.
  events.on('vendor', (report) => vendor.push([...report]))
  events.on('watchFailed', (reason) => failures.push(reason))
  return { standIn, control: standIn.control, client, lists, vendor, failures }
}

/** A plugged device, with the exchanges that the page makes. */
async function plug(standIn: StandIn, client: DeviceService, model: string | number, options?: PlugOptions) {
  const { control } = standIn
  const name = await control.plug(model, options)
  // Plugging returns only a name, but the client addresses devices by path, so the path is looked
  // up in the control's list.
  const path = (await control.devices()).find((device) => device.name === name)?.path ?? ''
  // A receiver carries a keyboard and a mouse behind one path, so a report must name its half.
  // Every model but common_mouse counts as the keyboard here; without a receiver there is no half
  // to name.
  const half = options?.by === 'receiver' ? (model === 'common_mouse' ? MOUSE : KEYBOARD) : DANGLEDEVTYPENONE
  // BIT7 puts 255 minus the low byte of the first seven bytes' sum into the eighth. For 07 01 04
  // 04 07 01 02 the sum is 26, which gives 229, or e5.
  const write = (report: number[], check: CheckSumType = BIT7) =>
    client.sendMsg(path, Uint8Array.from(report), check, half)
  // Cuts the reply to the bytes of interest. No reply becomes an empty array, which is how a
  // silent device shows.
  const read = async (count: number) => [...((await client.readMsg(path)) ?? [])].slice(0, count)
  // Reads only after an accepted write, so a refused request can't pass off an earlier reply as
  // its own.
  const ask = async (request: number[], count: number) => ((await write(request)) ? read(count) : 'refused')
  return { name, path, half, write, read, ask }
}

const MODEL = 'qv200_k104_0534'

test('a keyboard keeps its keys over a restart of the service and loses them with a reset', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'stand-in-'))
  cleanUps.push(() => rmSync(folder, { recursive: true }))
  const stateFile = join(folder, 'devices.json')
  // There is no state file yet, so the service plugs in the models of "first" and later writes
  // them to the file.
  const first = await start({ stateFile, first: [[MODEL]] })
  const [device] = await first.control.devices()
  const path = device?.path ?? ''
  // Sent with NONE, so the page brings its own check byte: 9 + 0xf8 + 1 is 0x102, and 0xff - 0x02
  // is 0xfd. Keys of four bytes follow it, and the second one gets 05.
  const page = [0x09, 0, 0xf8, 0x01, 0, 0, 0, 0xfd, 0, 0, 0x29, 0, 0, 0, 0x05, 0]
  expect(await first.client.sendMsg(path, Uint8Array.from(page), NONE, 0)).toBe(true)
  // Stopping writes a save that is still waiting for its timer, so no pause is needed before the
  // next start.
  first.standIn.stop()

  // With nothing in "first", the keyboard can only come from the state file. The path known from
  // the first service still reaches it.
  const second = await start({ stateFile, first: [] })
  const matrix = () => second.control.memory(MODEL, 'matrix/0').then((bytes) => bytes?.slice(4, 8))
  expect(await matrix()).toEqual([0, 0, 0x05, 0])
  expect(await second.client.sendMsg(path, Uint8Array.of(0x02), BIT7, 0)).toBe(true)
  expect(await matrix()).not.toEqual([0, 0, 0x05, 0])
})

/**
 * What is sent, and what comes back: "written", "refused" or the reply's first bytes. Reports go out with BIT7 unless
 * another check kind stands in front; a line that sends nothing reads the next reply of the request before it.
 */
const settings = `
  80                                  > 80 05 01
  83                                  > 83 50 00
  04 02 08                            > written
  84 02                               > 84 00 08
  84 01                               > 84 00 01
  05 03                               > written
  85                                  > 85 03
  06 00 11 01 01                      > written
  86 00                               > 86 00 11 01 01
  BIT8 07 01 04 04 07 fa ff fa        > written
  87                                  > 87 01 04 04 07 fa ff fa
  BIT8 08 02 01 04 08 11 22 33        > written
  88                                  > 88 02 01 04 08 11 22 33
  11 00 07                            > written
  91                                  > 91 00 07
  12 00 00 00 00 00 00 00 2c 01 02 00 > written
  92                                  > 92 2c 01 02 00
`
/**
 * Lines with NONE carry the check byte themselves. 09 01 f8 01 01 adds up to 0x104, so fb is
 * accepted as the eighth byte and 00 is refused. Replies to these reads are bare data, without the
 * command in front.
 */
const pages = `
  NONE 09 01 f8 01 01 00 00 fb 01 02  > written
  NONE 09 01 f8 01 01 00 00 00 05 06  > refused
  89 01 00                            > 00 00 29 00
  NONE 10 00 f8 01 00 00 00 f6 03 00  > written
  90 00 00                            > 03 00
  0c 00 80 01 00 00 00 00 ff 80       > written
  8c 00 00                            > ff 80
`
/**
 * The data begins at the ninth byte, behind the header and its check byte, and is read back from
 * there on.
 */
const pagedMacros = `
  0b 13 00 01 00 00 00 00 01 00 04 85 > written
  8b 13 00                            > 01 00 04 85
`
// A check value of the wrong kind takes the place of blue.
const wrongKind = `
  BIT7 07 01 04 04 07 01 02 03        > written
  87                                  > 87 01 04 04 07 01 02 e5
`
/**
 * Writes of one key must land in the memory that the page reads show: what 13 stores comes back
 * through 89, 15 through 90, 14 through 8c and 16 through 8b.
 */
const singleKeys = `
  13 00 00 00 00 00 00 00 00 00 05 00 > written
  89 00 00                            > 00 00 05 00
  15 00 00 00 00 00 00 00 01 02 03 04 > written
  90 00 00                            > 01 02 03 04
  14 00 00 00 00 00 00 00 01 02 03    > written
  8c 00 00                            > 01 02 03
  16 31 00 38 01 00 00 00 01 00 04 85 > written
  8b 31 00                            > 01 00 04 85
  17 01                               > written
  97                                  > 97 01
`
/**
 * A setting is read with its write command plus 0x80, such as 1d and 9d. The last three lines have
 * no write before them.
 */
const magneticSwitchesAndScreen = `
  1d 02 01                            > written
  9d                                  > 9d 02 01
  1f 00 00 00 00 00 00 00 01 09 00 00 > written
  9f                                  > 9f 00 00 00 00 00 00 00 01 09 00 00
  BIT8 2b 04 01 04 07                 > written
  ab                                  > ab 04 01 04 07
  ad                                  > ad 05 01
  ae                                  > ae 05 01
  a5                                  > a5 01
`
/**
 * The first write changes one button: f2 appears in the second group of four while f0 stays in the
 * first. The form with f8 01 replaces the page from its start, so f2 is gone and bytes that
 * weren't sent read as 0.
 */
const buttons = `
  09 00 01 00 00 00 00 00 00 00 f2 00 > written
  89 00                               > 00 00 f0 00 00 00 f2 00
  09 00 f8 01 00 00 00 00 00 00 f1 00 > written
  09 00 f8 01 02 00 00 00 00 00 f1 00 > written
  89 00                               > 00 00 f1 00 00 00 00 00
  8a 00                               > 8a 00 00 00 00 00 00 00 90 01 90 01
  13 00 00 00 00 00 00 00 21 2c       > written
  93                                  > 93 21 2c
  94                                  > 94 ff 00 00 00 ff 00
`
// Options and battery share an id, and so do macros and the side light. What follows a header is data.
const firstNumbering = `
  NONE 80                             > 80 05 01
  NONE 02 03                          > written
  NONE 82                             > 82 03
  NONE 83 00                          > 83 00 00
  83                                  > 83 50
  BIT8 08 01 04 04 08                 > written
  88                                  > 88 01 04 04 08
  NONE 08 01 80 00                    > written
  NONE 02 01                          > written
  NONE 0a                             > written
  NONE 88 01                          > 88 01
                                      > 02 01
                                      > 0a 00
`
/**
 * Here the header goes ahead alone and the macro follows as a report of its own, with NONE because
 * it is data from its first byte. Reading is the same as for paged macros.
 */
const streamedMacros = `
  08 13 40 00                         > written
  NONE 01 00 04 85                    > written
  8b 13 00                            > 01 00 04 85
`

// All tables of a row run on one device, one after the other, so a later table meets what an
// earlier one has stored.
test.each<[string | number, PlugOptions, ...string[]]>([
  [MODEL, {}, settings, pages, pagedMacros, wrongKind],
  [MODEL, { by: 'receiver' }, settings, pages],
  [MODEL, { line: 'QUOR_3098' }, settings, pages, pagedMacros],
  [MODEL, { line: 'QuorCommon' }, settings, pages, streamedMacros],
  [MODEL, { line: 'Common' }, settings, pagedMacros],
  [2001, {}, settings, pages, singleKeys, magneticSwitchesAndScreen],
  [1199, { by: 'receiver' }, settings, singleKeys],
  [551, {}, settings, pages, pagedMacros],
  ['common_mouse', {}, buttons, pagedMacros],
  ['common_mouse', { by: 'receiver' }, buttons],
  ['marl', {}, firstNumbering],
  ['orvane', {}, firstNumbering],
])('%s %o answers as its line does', async (model, options, ...exchanges) => {
  const { standIn, client } = await start()
  const { write, read } = await plug(standIn, client, model, options)
  const bytes = (hex: string) => [...Buffer.from(hex.replaceAll(' ', ''), 'hex')]
  for (const exchange of exchanges.flatMap((text) => text.trim().split('\n'))) {
    // "BIT8 2b 04 > written" splits into the kind BIT8, the bytes "2b 04" and the expectation.
    // Kinds are told from bytes by their capitals, so hex digits must stay in lower case.
    const [, kind = 'BIT7', sent = '', expected = ''] = /^ *([A-Z]+\d?)? *(.*?) *> (.*)$/.exec(exchange) ?? []
    const check = CheckSumType[kind as keyof typeof CheckSumType]
    // With nothing to send, the line counts as accepted and goes straight to reading the next
    // packet of a longer reply.
    const accepted = sent === '' || (await write(bytes(sent), check))
    const answer = async () =>
      Buffer.from(await read(bytes(expected).length))
        .toString('hex')
        .replace(/..(?=.)/g, '$& ')
    // A line that expects "refused" but is accepted still fails: the word holds no hex bytes, so
    // nothing is read and the result is empty.
    const seen = !accepted ? 'refused' : expected === 'written' ? 'written' : await answer()
    // Rebuilding the whole line makes a failure show the request beside the reply that really
    // came.
    expect(`${exchange.split('>')[0]}> ${seen}`).toBe(exchange)
  }
})

test('lists a device of each kind, and the halves of a receiver with their sleep', async () => {
  const { control, client, lists } = await start()
  await control.plug(MODEL)
  await control.plug(MODEL, { by: 'bluetooth' })
  const keyboard = await control.plug(MODEL, { by: 'receiver' })
  await control.plug('common_mouse', { by: 'receiver' })
  await client.watch()
  await vi.waitFor(() => expect(lists).toHaveLength(1), 15_000)
  // Four entries for four plugged devices: the one on the cable fills the first two, bluetooth the
  // third, and both halves of the receiver share the last. Behind the receiver the id 1400 appears
  // as 2147483648 - 1400 = 2147482248.
  expect(lists[0]).toMatchObject([
    { dev: { devtype: 0, id: 1400, is24: false, isonline: true, vid: 0x3151, pid: 0x4003 } },
    { dev: { devtype: 2 } },
    { dev: { devtype: 0, id: 1400, vid: 0x3151, pid: 0x4012 } },
    {
      danglecommondev: {
        keyboardId: 2 ** 31 - 1400,
        mouseId: 11,
        keyboard: { status: { isOnline: true, battery: 80 } },
        mouse: { status: { isOnline: true } },
      },
    },
  ])

  const asleep = {
    danglecommondev: { keyboard: { status: { isOnline: false } }, mouse: { status: { isOnline: true } } },
  }
  // While the loop is stopped, falling asleep sends no list. Starting it again sends one, which is
  // the second list.
  await client.changeWirelessLoopStatus('stop')
  await control.sleep(keyboard)
  expect(lists).toHaveLength(1)
  await client.changeWirelessLoopStatus('start')
  await vi.waitFor(() => expect(lists[1]?.[3]).toMatchObject(asleep), 15_000)
})

test('a keyboard announces that it stores, and what hands do at it', async () => {
  const { standIn, control, client, vendor, failures } = await start()
  const { name, write } = await plug(standIn, client, MODEL)
  await client.watch()
  // Storing a profile is announced twice, with 1 when it begins and 0 when it ends.
  await write([0x05, 1])
  await vi.waitFor(
    () =>
      expect(vendor).toEqual([
        [0, 15, 1, 0],
        [0, 15, 0, 0],
      ]),
    15_000,
  )
  await control.switchProfile(name, 3)
  await control.vendor([0, 27, 12, 0])
  await vi.waitFor(
    () =>
      expect(vendor.slice(2)).toEqual([
        [0, 1, 0, 0],
        [0, 27, 12, 0],
      ]),
    15_000,
  )
  // The report of the switch doesn't name the profile, so only the memory shows that it is 3.
  expect(await control.memory(name, 'profile')).toEqual([3])
  await control.breakStream('vendor')
  await vi.waitFor(() => expect(failures).toHaveLength(1), 15_000)
})

test('faults come on order and pass', async () => {
  const { standIn, control, client } = await start()
  const { name, write, ask } = await plug(standIn, client, MODEL)
  const version = [0x80, 5, 1]

  // Of the four writes below, the first passes, the next two are refused and the fourth passes
  // again.
  await control.fault(name, 'refuse', { command: 0x05, after: 1, times: 2 })
  expect(await Promise.all([1, 2, 3, 4].map((profile) => write([0x05, profile])))).toEqual([true, false, false, true])
  await control.fault(name, 'silence')
  expect(await ask([0x80], 3)).toEqual([])
  await control.fault(name, 'delay', { ms: 100 })
  const begin = Date.now()
  expect(await ask([0x80], 3)).toEqual(version)
  expect(Date.now() - begin).toBeGreaterThan(90)
  await control.fault(name, 'hang')
  // A hanging write never settles by itself, so a timer of 50 ms decides the race.
  expect(await Promise.race([write([0x80]), new Promise((resolve) => setTimeout(resolve, 50, 'hangs'))])).toBe('hangs')
  await control.screenBusy(name, 1)
  expect([await ask([0xa5], 2), await ask([0xa5], 2)]).toEqual([
    [0xa5, 0],
    [0xa5, 1],
  ])
  expect(await ask([0x80], 3)).toEqual(version)
  await control.unplug(name)
  expect(await write([0x80])).toBe(false)
})

/**
 * Lowest byte first: 168 in three bytes is 168, 0, 0. Shifts wrap at 32 bits, so the count must
 * not exceed four.
 */
const bytesOf = (value: number, count: number) => Array.from({ length: count }, (_, n) => (value >>> (8 * n)) & 0xff)

test('an upgrade runs in the boot loader, which keeps the keyboard until the image fits', async () => {
  const { standIn, control, client, lists } = await start()
  const { name, write } = await plug(standIn, client, MODEL)
  await client.watch()
  // The command alone isn't enough: with other bytes than the guard's the keyboard stays as it is.
  expect(await write([0x7f, 1, 1, 1, 1])).toBe(false)
  expect(await write([0x7f, ...guards.bootEntry])).toBe(true)
  await vi.waitFor(
    () => expect(lists.at(-1)).toMatchObject([{ dev: { devtype: 1, vid: 0x3151, pid: 0x4001 } }]),
    15_000,
  )
  const path = lists.at(-1)?.[0]?.dev?.path ?? ''

  // The first two bytes become the version after the upgrade. All 100 bytes add up to 52 + 18 + 98
  // = 168.
  const image = Uint8Array.from({ length: 100 }, (_, n) => (n === 0 ? 0x34 : n === 1 ? 0x12 : 1))
  const send = (report: ArrayLike<number>) => client.sendMsg(path, Uint8Array.from(report), NONE, 0)
  const upgrade = async (sum: number) => {
    await send([0xba, 0xc0, 2, 0, 100, 0, 0])
    expect(await client.readMsg(path)).toHaveLength(64)
    // The image goes out as 64 and 36 bytes, matching the 2 packets and 100 bytes that the reports
    // around it state.
    for (const at of [0, 64]) await send(image.subarray(at, at + 64))
    return send([0xba, 0xc2, 2, 0, ...bytesOf(sum, 3), 100, 0, 0])
  }
  // A wrong sum is accepted as a report but doesn't end the boot loader; the pause below leaves
  // time for a restart that must not happen.
  expect(await upgrade(1)).toBe(true)
  await new Promise((resolve) => setTimeout(resolve, 400))
  expect(lists.at(-1)).toMatchObject([{ dev: { path } }])

  // It restarts before it acknowledges the last report.
  expect(await upgrade(0x34 + 0x12 + 98)).toBe(false)
  await vi.waitFor(() => expect(lists.at(-1)).toMatchObject([{ dev: { devtype: 0, id: 1400 } }, {}]), 15_000)
  expect(await control.memory(name, 'version/keyboard')).toEqual([0x34, 0x12])
})

test('the boot loader of the RO100 line takes as many packets as it was told', async () => {
  const { standIn, control, client, lists } = await start()
  const { name, write, read } = await plug(standIn, client, 551, { inBootLoader: true })
  await client.watch()
  await vi.waitFor(
    () => expect(lists.at(-1)).toMatchObject([{ dev: { devtype: 1, vid: 0x25a7, pid: 0x2300 } }]),
    15_000,
  )
  await write([1])
  // Announces two packets. Asking with 83 for three then stays without a reply, while asking for
  // two is answered.
  await write([2, 2, 0, 0, 0])
  for (const packet of [[0x34, 0x12], [1]]) await write(packet, NONE)
  await write([0x83, 3, 0, 0, 0])
  expect(await read(1)).toEqual([])
  await write([0x83, 2, 0, 0, 0])
  expect(await read(1)).toEqual([0x83])
  await write([0x7f])
  await vi.waitFor(() => expect(lists.at(-1)).toMatchObject([{ dev: { devtype: 0, pid: 0x2301 } }, {}]), 15_000)
  expect(await control.memory(name, 'version/keyboard')).toEqual([0x34, 0x12])
})

test('a keyboard of the first line is upgraded where it is', async () => {
  const { standIn, client } = await start()
  const { write, ask } = await plug(standIn, client, 'marl')
  const step = (number: number) => write([number, ...guards.updateStep], NONE)
  expect(await write(guards.updateEntry, NONE)).toBe(true)
  for (const number of [1, 3, 5]) expect(await step(number)).toBe(true)
  await write([1, 2, 3], NONE)
  // The last step fails although the upgrade succeeds: soon the keyboard answers at the same path
  // with 1 and 2 from the data as its version.
  expect(await step(7)).toBe(false)
  await vi.waitFor(async () => expect(await ask([0x80], 3)).toEqual([0x80, 1, 2]), 15_000)
})

test('the second controllers are upgraded behind their own guard', async () => {
  const { standIn, client } = await start()
  const { write, ask } = await plug(standIn, client, MODEL, { line: 'QV500Common' })
  // The other commands follow from the first: 0x30 enters, 0xb0 tells whether it has, 0x31
  // announces the packets and 0xb1 checks the sum.
  for (const [enter, version] of [
    [0x30, 0xad],
    [0x40, 0xae],
  ] as const) {
    expect(await ask([enter + 0x80], 2)).toEqual([enter + 0x80, 0])
    expect(await write([enter, ...guards.bootEntry])).toBe(true)
    expect(await ask([enter + 0x80], 2)).toEqual([enter + 0x80, 1])
    await write([enter + 1, 1, 0])
    await write([7, 3, 1], NONE)
    // The packet's bytes add up to 7 + 3 + 1 = 11, so 12 gets 0 and 11 gets 0x55.
    expect(await ask([enter + 0x81, ...bytesOf(12, 4)], 2)).toEqual([enter + 0x81, 0])
    expect(await ask([enter + 0x81, ...bytesOf(11, 4)], 2)).toEqual([enter + 0x81, 0x55])
    expect(await ask([version], 3)).toEqual([version, 7, 3])
  }
})

test('keys pressed one after the other show in the calibration and as travel', async () => {
  const { standIn, client, vendor } = await start()
  const { write, ask } = await plug(standIn, client, 2057)
  await client.watch()
  const reading = async (command: number, key: number) => {
    // A reply holds 32 readings of two bytes, low byte first: key 127 is in part 3 at bytes 62 and
    // 63. A missing byte gives NaN, which fails the comparison and lets the polling go on.
    const reply = await ask([command, Math.floor(key / 32)], 64)
    return Number(reply[(key % 32) * 2]) + Number(reply[(key % 32) * 2 + 1]) * 256
  }
  const travel = async (key: number) => (await reading(0x9e, key)) - (await reading(0x9c, key))
  await write([0x1e, 1])
  await vi.waitFor(async () => expect(await travel(1)).toBeGreaterThan(400), 15_000)
  expect(await travel(127)).toBe(0)
  await write([0x1b, 1])
  await vi.waitFor(() => expect(vendor.filter(([, code]) => code === 27).length).toBeGreaterThan(1), 15_000)
})

test('the control works from another process too', async () => {
  const { standIn, control } = await start()
  const server = await serveControl(standIn.port, control)
  const remote = await connectControl(standIn.port)
  cleanUps.push(
    () => server.close(),
    () => remote.close(),
  )
  expect(await remote.control.plug(MODEL)).toBe(MODEL)
  expect(await remote.control.devices()).toEqual(await control.devices())
  // Errors cross the socket as their message and are built anew on this side, so the text can be
  // compared.
  await expect(remote.control.unplug('another')).rejects.toThrow('"another" is not plugged in')
})
