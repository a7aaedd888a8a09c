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

/** Follows the system's locale until the user chooses a language by hand. */
export async function chooseLanguage(appFolder: string, locale: string): Promise<void> {
  const { settings } = readAppConfig(appFolder)
  if (settings.ClickKey || settings.kSingleLanguage) return
  const language = languageForLocale(locale, settings.kLanguage)
  if (language === settings.blockCloud) return
  await changeLanguage(appFolder, language).catch((error) => console.error('The language stays:', error.message))
}
