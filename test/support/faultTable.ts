import { compareStructural } from 'mobx'
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest'
import { desktop } from '../../src/page/desktop.ts'
import { findId } from '../../src/page/res/findId.ts'
import { DBService } from '../../src/page/sdk/DBService/index.ts'
import { answered } from '../../src/page/sdk/DBService/profile.ts'
import { isSameKeyList, isSamePicture } from '../../src/page/sdk/DBService/sameConfig.ts'
import type { DeviceObject } from '../../src/page/sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { CreateDeviceByDeviceType } from '../../src/page/sdk/DriverIO/DeviceAPI/factory.ts'
import type { DeviceStore } from '../../src/page/store/deviceStore/deviceStore.ts'
import { MagnetismLocalService } from '../../src/page/store/magnetismLocalService.ts'
import { openStores, type Stores } from './stores.ts'

/** An operation of the device store. `round` counts up, so that each run changes something. */
export type Operation = (store: DeviceStore, round: number) => Promise<boolean>

export interface Row {
  model: string
  name: string
  run: Operation
  /** It leaves another profile in use than it found. */
  changesProfile?: boolean
  /** Its data has no headers: a keyboard that misses one report misreads all others, and nothing can tell. */
  sendsPackets?: boolean
}

const FAULTS = ['refused', 'silent', 'late', 'deselected', 'unplugged'] as const
type Fault = (typeof FAULTS)[number]

/** First in the list, so it is the one that follows a device that is unplugged. */
const BYSTANDER = 'qv500_k97_1215'
const BYSTANDER_ID = 1215
const TRAVEL = { mode: 'normal', option: 'normal', original: 22, travel: 12, liftTravel: 12 } as const

const SWITCH_SETTING = 0x1a

const isQuestion = (command = 0): boolean => command >= 0x80

let stores: Stores
let round = 0

/** Runs an operation, and `before` ahead of each report that it sends. Answers what it answered. */
async function watched({ run }: Row, before: (command: number) => Promise<void> | void): Promise<boolean> {
  const service = desktop().deviceService
  const path = stores.deviceStore.currentDev?.devPath
  const spies = (['sendMsg', 'sendRawFeature'] as const).map((way) => {
    const send = service[way]
    return vi.spyOn(service, way).mockImplementation(async (to, report, ...rest) => {
      if (to === path) await before(report[0] ?? 0)
      return send(to, report, ...rest)
    })
  })
  try {
    return await run(stores.deviceStore, ++round)
  } finally {
    for (const spy of spies) spy.mockRestore()
  }
}

/** Where a fault strikes an operation that sends these commands. */
function placesFor(fault: Fault, commands: number[]): number[] {
  const lastWrite = commands.findLastIndex((command) => !isQuestion(command))
  const firstQuestion = commands.findIndex(isQuestion)
  const places = {
    refused: [0, lastWrite],
    silent: [lastWrite, firstQuestion],
    late: [Math.max(0, firstQuestion)],
    deselected: [0],
    unplugged: [Math.max(0, lastWrite)],
  }
  return [...new Set(places[fault])].filter((place) => place >= 0)
}

async function strike(model: string, fault: Fault): Promise<void> {
  const { control, deviceStore } = stores
  if (fault === 'deselected') return deviceStore.setCurrentSelectIndex(0)
  if (fault === 'unplugged') {
    await control.unplug(model)
    await vi.waitUntil(() => deviceStore.currentDev?.deviceType.name !== model, { interval: 1, timeout: 15_000 })
  } else
    await control.fault(model, ({ refused: 'refuse', silent: 'silence', late: 'delay' } as const)[fault], { ms: 30 })
}

/** What a device keeps outside its profiles. */
async function optionsOf(device: DeviceObject) {
  const { deBounce, sleep_24, auto, magnetism } = device.deviceType.otherSetting ?? {}
  const common = { deBounce: deBounce && (await device.getDeBounce()) }
  if (device.type === 'mouse') {
    return { ...common, mouseParam: await device.getMousePARAM(), dpiColorArr: await device.getDpiColor() }
  }
  return {
    ...common,
    sleep: sleep_24 && (await device.getSleepKeyTime()),
    isAuto: auto && (await device.getAutoOsen()),
    keyMagnetismMode: magnetism && (await device.getKeyMagnetismMode()),
  }
}

const keptSwitchSettings = (device: DeviceObject) =>
  MagnetismLocalService.getMagnetismModes(findId(device.deviceType), 0)

/** The page shows several layers of a keyboard with magnetic switches at once, with the settings that it kept. */
async function expectSlotsAgree(device: DeviceObject): Promise<void> {
  const { devConfigList } = stores.deviceStore
  expect(isSameKeyList(devConfigList[1]?.value ?? [], await device.getKeyConfig(1)), 'the second slot').toBe(true)
  expect(devConfigList[0]?.magnetismModes).toEqual(keptSwitchSettings(device))
}

/** Holds the page against what a device object that knows nothing reads from the device, and against the database. */
async function expectAgreement(): Promise<void> {
  const { deviceStore, otherStore } = stores
  const { currentDev, currentConfig, currentLightPic, currentProfile, isFnMode, fnIndex } = deviceStore
  const device = currentDev && (await CreateDeviceByDeviceType(currentDev.deviceType))
  if (!device) throw new Error('No device is selected.')
  const layer = { isFn: isFnMode, profile: isFnMode ? fnIndex : currentProfile }
  expect(currentProfile).toBe(await device.getCurrentProfile())
  const { value, lightPic = [], light, logoLight, ...numbers } = await DBService.devToConfig(device, layer)
  const options = await optionsOf(device)
  if (device.deviceType.otherSetting?.magnetism) await expectSlotsAgree(device)
  device.dispose()

  expect(isSameKeyList(currentConfig.value, value), 'the keys').toBe(true)
  expect(!currentLightPic || isSamePicture(currentLightPic, lightPic), 'the picture').toBe(true)
  expect(currentConfig).toMatchObject(numbers)
  expect(currentConfig.light).toMatchObject(answered({ type: light?.type, value: light?.value || undefined }))
  expect(currentConfig.logoLight?.type).toBe(logoLight?.type)
  const { mouseParam, dpiColorArr, isAuto, keyMagnetismMode } = deviceStore
  expect({ ...otherStore.currentOther, mouseParam, dpiColorArr, isAuto, keyMagnetismMode }).toMatchObject(
    answered(options),
  )

  const stored = await DBService.loadCurrentConfig(device.deviceType, layer)
  expect(stored).toMatchObject({ localId: currentConfig.localId, ...numbers })
  expect(isSameKeyList(stored?.value ?? [], value), 'the stored keys').toBe(true)
}

async function tryFault(row: Row, fault: Fault, place: number): Promise<void> {
  const { control, deviceStore, toastStore } = stores
  const { localId } = deviceStore.currentConfig
  toastStore.closeErr()
  await control.written(BYSTANDER)
  await control.written(row.model)
  const device = deviceStore.currentDev as DeviceObject
  const switchSettings = keptSwitchSettings(device)
  let sent = 0
  let struck: number | undefined
  const isTaken = await watched(row, async (command) => {
    if (sent++ !== place) return
    struck = command
    await strike(row.model, fault)
  })
  if (struck === undefined) return
  const isWrite = !isQuestion(struck)
  const wasTold = toastStore.isError

  if (fault === 'deselected' || fault === 'unplugged') {
    expect({ isTaken, wasTold }).toEqual({ isTaken: false, wasTold: false })
    await stores.untilLoaded()
    await stores.select(row.model)
  } else {
    expect(toastStore.senders).toEqual([])
    if (fault === 'late') expect(isTaken).toBe(true)
    else if (fault === 'refused' && isWrite) expect(wasTold).toBe(true)
    expect(isTaken || wasTold, 'done, or the user was told').toBe(true)
  }
  // Switch settings can't be read back: they are kept just when they reached the keyboard.
  const isSettingSent = (await stores.written(row.model, SWITCH_SETTING)).length > 0
  if (!row.sendsPackets) expect(!compareStructural(keptSwitchSettings(device), switchSettings)).toBe(isSettingSent)
  // Nothing tells a write that the device takes and doesn't carry out from one that it does, until it is read.
  const isLost = fault === 'silent' && isWrite
  if (isLost || deviceStore.currentConfig.localId === undefined) await stores.reselect()
  await expectAgreement()
  if (!row.changesProfile && !isLost && fault !== 'unplugged') expect(deviceStore.currentConfig.localId).toBe(localId)

  expect((await control.written(BYSTANDER)).filter(([command]) => !isQuestion(command))).toEqual([])
  expect(MagnetismLocalService.getMagnetismModes(BYSTANDER_ID, 0)).toEqual([TRAVEL])
}

/**
 * Tries each operation with each fault. Afterwards page, database and device agree, the user knows of what was not
 * done, and another keyboard is untouched.
 */
export function describeFaults(rows: Row[]): void {
  beforeAll(async () => {
    stores = await openStores([BYSTANDER])
    MagnetismLocalService.setMagnetismModes([TRAVEL], BYSTANDER_ID, 0)
  })
  afterAll(() => stores.close())

  describe.each(rows)('$model: $name', (row) => {
    const commands: number[] = []
    beforeAll(async () => {
      await stores.select(row.model)
      stores.toastStore.closeErr()
      expect(await watched(row, (command) => void commands.push(command))).toBe(true)
      expect(stores.toastStore.isError).toBe(false)
      await expectAgreement()
    })

    it.each(FAULTS.filter((fault) => fault !== 'silent' || !row.sendsPackets))('%s', async (fault) => {
      for (const place of placesFor(fault, commands)) {
        await stores.select(row.model)
        await tryFault(row, fault, place).catch((error) => {
          throw new Error(`At report ${place}, 0x${commands[place]?.toString(16)}`, { cause: error })
        })
      }
    })
  })
}
