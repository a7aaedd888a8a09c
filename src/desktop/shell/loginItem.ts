import { existsSync } from 'node:fs'
import { mkdir, rm, writeFile } from 'node:fs/promises'
import { homedir } from 'node:os'
import { dirname, join } from 'node:path'

const quoted = (words: string[], special: RegExp) => words.map((word) => `"${word.replace(special, '\\$&')}"`).join(' ')
const escaped = (text: string) => text.replace(/[<&]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** Each system starts at login what a file in a folder of the user's names. */
const places: Partial<Record<NodeJS.Platform, { file: string[]; content(command: string[]): string }>> = {
  linux: {
    file: ['.config', 'autostart', 'configurator.desktop'],
    content: (command) =>
      `[Desktop Entry]\nType=Application\nName=Configurator\nExec=${quoted(command, /["`$\\]/g).replaceAll('%', '%%')}\n`,
  },
  darwin: {
    file: ['Library', 'LaunchAgents', 'configurator.plist'],
    // At login there is no language but the one named here.
    content: (command) =>
      `<?xml version="1.0" encoding="UTF-8"?>\n<plist version="1.0"><dict><key>Label</key><string>configurator</string><key>RunAtLoad</key><true/><key>EnvironmentVariables</key><dict><key>LANG</key><string>${escaped(process.env.LANG ?? '')}</string></dict><key>ProgramArguments</key><array>${command
        .map((word) => `<string>${escaped(word)}</string>`)
        .join('')}</array></dict></plist>\n`,
  },
  win32: {
    file: ['AppData', 'Roaming', 'Microsoft', 'Windows', 'Start Menu', 'Programs', 'Startup', 'configurator.cmd'],
    // Without its first line the file is read in the system's code page, and a path beyond ASCII is lost.
    content: (command) => `@chcp 65001 >nul\r\n@start "" /min ${quoted(command, /(?!)/).replaceAll('%', '%%')}\r\n`,
  },
}

export async function getStartAtLogin(): Promise<boolean> {
  const place = places[process.platform]
  return !!place && existsSync(join(homedir(), ...place.file))
}

export async function setStartAtLogin(command: string[], on: boolean): Promise<void> {
  const place = places[process.platform]
  if (!place) return
  const path = join(homedir(), ...place.file)
  if (!on) return rm(path, { force: true })
  await mkdir(dirname(path), { recursive: true })
  await writeFile(path, place.content(command))
}
