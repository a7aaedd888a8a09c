import { randomUUID } from 'node:crypto'
import { mkdir, readdir, rename, rm, stat, writeFile } from 'node:fs/promises'
import { dirname, join } from 'node:path'

export interface NewFile {
  path: string
  content: string | Uint8Array
  /** Default: that of the file which it replaces. */
  mode?: number
}

interface Watchers {
  /** The share of the files that is written. */
  progress?(fraction: number): void
  /** Throws when the files, all in their places, won't do. */
  check?(): void
}

/** The names that replaced files have until they are removed. */
const replaced = /\.[\da-f-]{36}\.\d+\.old$/

/** Replaces all files or none: all are written aside, then moved in their order; a failure puts the old ones back. */
export async function replaceFiles(files: NewFile[], { progress, check }: Watchers = {}): Promise<void> {
  const mark = randomUUID()
  const places = files.map((file, n) => ({
    ...file,
    aside: `${file.path}.${mark}.${n}.new`,
    old: `${file.path}.${mark}.${n}.old`,
  }))
  const undo: (() => Promise<void>)[] = []
  const move = async (from: string, to: string) => {
    await rename(from, to)
    undo.push(() => rename(to, from))
  }

  try {
    for (const [n, { path, aside, content, mode }] of places.entries()) {
      progress?.(n / places.length)
      const newFolder = await mkdir(dirname(path), { recursive: true })
      if (newFolder) undo.push(() => rm(newFolder, { recursive: true }))
      undo.push(() => rm(aside, { force: true }))
      await writeFile(aside, content, { mode: mode ?? (await fileAt(path))?.mode, flush: true })
    }
    for (const { path, aside, old } of places) {
      // Windows lets a file that is in use be moved, but not be overwritten.
      if (await fileAt(path)) await move(path, old)
      await move(aside, path)
    }
    check?.()
  } catch (error) {
    for (const step of undo.reverse()) await step().catch(console.error)
    throw error
  }
  // Windows keeps what is still in use: the next call removes it.
  for (const folder of new Set(places.map(({ path }) => dirname(path))))
    for (const name of await readdir(folder))
      if (replaced.test(name)) await rm(join(folder, name), { force: true }).catch(() => {})
  progress?.(1)
}

async function fileAt(path: string) {
  const found = await stat(path).catch(() => undefined)
  return found?.isFile() ? found : undefined
}
