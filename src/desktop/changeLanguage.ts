import type { BuildSettings } from '../contract/company.ts'
import { languageForLocale, type StoredLanguage } from '../contract/languages.ts'
import { type CompanyConfig, companyConfigPath, readAppConfig, readJson } from './appConfig.ts'
import { replaceFile } from './replaceFile.ts'

/** A flat record as JSON text with one key a line. */
const Obj2Str = (record: object): string =>
  `{\n${Object.entries(record)
    .filter(([, value]) => value !== undefined)
    .map(([key, value]) => `    ${JSON.stringify(key)}: ${JSON.stringify(value)}`)
    .join(',\n')}\n}`

/** Writes the language into the company's `CONFIG.json`; `click` marks a choice by hand, which later starts keep. */
export async function changeLanguage(appFolder: string, language: StoredLanguage, click?: boolean): Promise<void> {
  const path = companyConfigPath(appFolder)
  const config = readJson<CompanyConfig>(path)
  await replaceFile(path, Obj2Str({ ...config, blockCloud: language, click: click || undefined }))
}

/** Follows the system's locale until the user chooses a language by hand, also where nothing can be stored. */
export const languageInUse = (settings: BuildSettings, locale: string): StoredLanguage =>
  settings.ClickKey || settings.kSingleLanguage ? settings.blockCloud : languageForLocale(locale, settings.kLanguage)

/** Brings the company's file in line with the language in use. */
export async function chooseLanguage(appFolder: string, locale: string): Promise<void> {
  const { settings } = readAppConfig(appFolder)
  const language = languageInUse(settings, locale)
  if (language === settings.blockCloud) return
  await changeLanguage(appFolder, language).catch((error) =>
    console.error('The language is not stored:', error.message),
  )
}
