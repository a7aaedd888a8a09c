import { filter, firstValueFrom, ReplaySubject } from 'rxjs'
import { deviceTypesFor } from '../../src/catalogue/supportDev.ts'
import type { ConfigMacro } from '../../src/contract/profile.ts'
import { connectDesktop } from '../../src/page/desktop.ts'
import type { DeviceObject } from '../../src/page/sdk/DriverIO/DeviceAPI/DeviceInterface.ts'
import { CreateDeviceByDeviceType } from '../../src/page/sdk/DriverIO/DeviceAPI/factory.ts'
import { type DetectEvent, detectSubject, initUSBDetect } from '../../src/page/sdk/DriverIO/usb/DetectSupportDevice.ts'
import type { Control, PlugOptions } from '../../src/standIn/control.ts'
import { startStandIn } from '../../src/standIn/service.ts'
import { openTestDesktop } from './desktop.ts'

export interface Devices {
  control: Control
  /** Plugs a device in and answers its name for `control` with the object that the page drives it by. */
  plug<Device extends DeviceObject>(
    model: string | number,
    options?: PlugOptions,
  ): Promise<{ name: string; device: Device }>
  /** The reports with these commands that reached the device since the last call. */
  written(name: string, ...commands: number[]): Promise<number[][]>
  close(): Promise<void>
}

/** A macro on the key `original` that types the given keys. */
export const macro = (original: number, ...keys: number[]): ConfigMacro => ({
  type: 'ConfigMacro',
  original,
  macroType: 'on_off',
  repeatCount: 2,
  macro: keys.flatMap((value) => [
    { type: 'keyboard', action: 'down', value },
    { type: 'delay', value: 50 },
    { type: 'keyboard', action: 'up', value },
    { type: 'delay', value: 300 },
  ]),
})

/** Simulated devices behind the real service client, detection and factory, without the stores. */
export async function openDevices(): Promise<Devices> {
  const standIn = await startStandIn()
  const { control } = standIn
  const connection = await openTestDesktop({ devicePort: standIn.port })
  const { on, start, desktop } = connection
  // Without vendor reports no device is busy with itself, which would cost 150 ms a write.
  connectDesktop({ ...connection, on: (event, listener) => (event === 'vendor' ? () => {} : on(event, listener)) })
  await desktop.database.connect(deviceTypesFor('linux', start.kCompany))
  const detected = new ReplaySubject<DetectEvent>()
  detectSubject.pipe(filter(({ type }) => type === '设备插入')).subscribe(detected)
  await initUSBDetect()

  return {
    control,
    async plug<Device extends DeviceObject>(model: string | number, options?: PlugOptions) {
      const name = await control.plug(model, options)
      const plugged = (await control.devices()).find((device) => device.name === name)
      const isIt = ({ deviceType }: DetectEvent) =>
        deviceType.devAddr === plugged?.path && (options?.inBootLoader || deviceType.id === plugged.id)
      const { deviceType } = await firstValueFrom(detected.pipe(filter(isIt)))
      const device = await CreateDeviceByDeviceType(deviceType)
      if (!device) throw new Error(`Nothing drives ${name}.`)
      return { name, device: device as Device }
    },
    written: async (name, ...commands) =>
      (await control.written(name)).filter(([command]) => commands.includes(command ?? 0)),
    async close() {
      await connection.close()
      await standIn.stop()
    },
  }
}
