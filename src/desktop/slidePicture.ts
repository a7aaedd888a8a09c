import { readFile } from 'node:fs/promises'
import { join } from 'node:path'
import { readAppConfig } from './appConfig.ts'

const PATIENCE = 30_000

/** Nothing is sent with the question, and the answer is only shown: so an unencrypted address will do. */
async function download(address: string): Promise<Uint8Array> {
  const answer = await fetch(address, { signal: AbortSignal.timeout(PATIENCE) })
  if (!answer.ok) throw new Error(`The server answered ${answer.status}.`)
  return new Uint8Array(await answer.arrayBuffer())
}

/** The picture that the company's files name for a slide of the shop. */
export async function slidePicture(appFolder: string, place: number): Promise<Uint8Array | undefined> {
  const { settings, companyFolder } = readAppConfig(appFolder)
  const img = settings.shopSlides[place]?.img
  if (!img) return undefined
  try {
    return await (/^https?:\/\//i.test(img) ? download(img) : readFile(join(companyFolder, img)))
  } catch (error) {
    console.error(`The shop's picture ${img} is missing:`, (error as Error).message)
    return undefined
  }
}
