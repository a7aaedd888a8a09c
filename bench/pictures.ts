import { join } from 'node:path'
import { build } from 'esbuild'
import { Application } from '../test/browser/application.ts'

/** A keyboard with a colour screen of 240 x 135. */
const MODEL = 2230

/** The import of a photo of 24 megapixels and of a GIF of 60 frames of 480 x 270 into the drawing board. */
export async function pictureImports() {
  const entryPoints = [join(import.meta.dirname, 'picturesPage.ts')]
  const { outputFiles } = await build({ entryPoints, bundle: true, write: false, format: 'iife' })
  const application = await Application.start()
  try {
    const { devices, page } = application
    await devices.plug(MODEL)
    await page.getByRole('button', { name: 'Click to enter Configuration' }).click()
    await page
      .getByRole('group', { name: 'Device' })
      .getByRole('button', { name: `${MODEL}` })
      .click()
    await page.getByRole('contentinfo').getByText(`${MODEL}`).first().waitFor()
    await page.getByRole('tab', { name: 'Sketchpad' }).click()
    await page.getByRole('application').hover()
    await page.evaluate(outputFiles[0]?.text ?? '')
    const time = (kind: string) => page.evaluate<{ taken: number; silence: number }>(`timeImport('${kind}')`)
    return { photo: await time('photo'), film: await time('film') }
  } finally {
    await application.close()
  }
}
