import { existsSync, readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { BuildSettings, ShopSlide } from '../contract/company.ts'
import { fromStoredLanguage, type LanguageKey, offeredLanguage, type StoredLanguage } from '../contract/languages.ts'

interface VersionRecord {
  AppVersion: string
  SDKVersion: string
}

/** `CONFIG.json` of a company folder. */
export interface CompanyConfig {
  company: string
  displayName: string
  blockCloud?: StoredLanguage
  click?: boolean
  language?: LanguageKey[]
  singleLanguage?: boolean
  shop?: boolean
  music?: boolean
  shopSlides?: ShopSlide[]
}

interface AppConfig {
  settings: BuildSettings
  /** The folder of the logos and device pictures. */
  companyFolder: string
  /** Names of the files in its folder `dev`. */
  devicePictures: string[]
}

export function readJson<T>(path: string): T {
  try {
    return JSON.parse(readFileSync(path, 'utf8'))
  } catch (error) {
    throw new Error(`${path} is missing or damaged: install the application again. (${(error as Error).message})`)
  }
}

/** A company key names a folder: one path segment, nothing that leads elsewhere. */
function companyFolder(appFolder: string, company: string): string {
  if (typeof company !== 'string' || !/^[^/\\:\0]+$/.test(company))
    throw new Error(`CurrentCompany.json is damaged: install the application again. ("${company}" is no company key.)`)
  return join(appFolder, 'company', `company_${company}`)
}

/** The file that says which company and language this build has. */
export const companyConfigPath = (appFolder: string): string =>
  join(
    companyFolder(
      appFolder,
      readJson<{ currentCompany: string }>(join(appFolder, 'CurrentCompany.json')).currentCompany,
    ),
    'CONFIG.json',
  )

/** What the version record and the company's files in the application folder say now. */
export function readAppConfig(appFolder: string): AppConfig {
  const version = readJson<VersionRecord>(join(appFolder, 'APP_VERSION.json'))
  const company = readJson<CompanyConfig>(companyConfigPath(appFolder))
  const folder = companyFolder(appFolder, company.company)
  const pictures = join(folder, 'dev')
  const stored = company.blockCloud ?? false
  return {
    settings: {
      kAppVersion: version.AppVersion,
      kSDKVersion: version.SDKVersion,
      kCompany: company.company,
      kCompanyDisplayName: company.displayName,
      blockCloud: company.language ? offeredLanguage(fromStoredLanguage(stored), company.language) : stored,
      ClickKey: company.click,
      kLanguage: company.language ?? ['中文简体', '英语'],
      kSingleLanguage: !!company.singleLanguage,
      ShopKey: !!company.shop,
      MusicKey: !!company.music,
      shopSlides: company.shopSlides ?? [],
    },
    companyFolder: folder,
    devicePictures: existsSync(pictures) ? readdirSync(pictures) : [],
  }
}
