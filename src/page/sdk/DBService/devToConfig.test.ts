import { expect, onTestFinished, test, vi } from 'vitest'
import { openTestDesktop } from '../../../../test/support/desktop.ts'
import { driverOf, supportDev } from '../../../catalogue/supportDev.ts'
import { connectDesktop } from '../../desktop.ts'
import { modelDevice } from '../DriverIO/DeviceAPI/modelDevice.ts'
import { devToConfig } from './devToConfig.ts'
import { emptyProfile } from './profile.ts'
import { saveConfig } from './profiles.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

let seed = 1
function random(below: number): number {
  seed = (seed * 48271) % 0x7fffffff
  return seed % below
}

/** The kinds of key entries and of effects have small numbers. */
const anyByte = () => random(random(3) ? 24 : 256)

test('whatever bytes a device holds, the profile that is made of them can be stored', async () => {
  const connection = await openTestDesktop()
  onTestFinished(connection.close)
  connectDesktop(connection)
  const { database, deviceService } = connection.desktop
  await database.connect([])
  let asked = 0
  deviceService.sendMsg = async (_, [command = 0]) => {
    asked = command
    return true
  }
  deviceService.readMsg = async () => Uint8Array.from({ length: 64 }, (_, at) => (at ? anyByte() : asked))

  const oneOfEachDriver = new Map(supportDev.map((row) => [JSON.stringify(driverOf(row.name)), row]))
  const devices = [...oneOfEachDriver.values()].flatMap((row) => modelDevice({ ...row, is24: false }) ?? [])
  expect(devices.length).toBeGreaterThan(20)
  for (const device of devices) {
    const state = await devToConfig(device, { isFn: false, profile: 0 })
    await expect(saveConfig({ ...emptyProfile(), ...state })).resolves.toMatchObject(state)
  }
})
