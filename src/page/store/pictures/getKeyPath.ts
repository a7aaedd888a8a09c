import { startInfo } from '../../desktop.ts'

/** The address of a device's picture in the company folder; nothing when it has none. */
export function getKeyPath(deviceName: string, ending: 'png' | 'gif' = 'png'): string | undefined {
  const { pictures, devicePictures } = startInfo()
  const file = `${deviceName}.${ending}`
  return devicePictures.includes(file) ? `${pictures.dev}${encodeURIComponent(file)}` : undefined
}
