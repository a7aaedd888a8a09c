import type { LanguageKey, StoredLanguage } from './languages.ts'

/** What the build's company configuration and version record say. */
export interface BuildSettings {
  kAppVersion: string
  kSDKVersion: string
  kCompany: string
  kCompanyDisplayName: string
  blockCloud: StoredLanguage
  ClickKey: boolean | undefined
  kLanguage: LanguageKey[]
  kSingleLanguage: boolean
  ShopKey: boolean
  /** The company's keyboards follow music from firmware version 1000 on. */
  MusicKey: boolean
  shopSlides: ShopSlide[]
}

/** A picture in the company folder or on the web, and the web page that it leads to. */
export interface ShopSlide {
  img: string
  url: string
}

/** Sequences that open a firmware update. An empty one: this build has none and refuses the update. */
export interface FirmwareGuards {
  /** Starts the update mode of the first firmware line: 9 bytes. */
  updateEntry: number[]
  /** Marks each step of that mode: 2 bytes. */
  updateStep: number[]
  /** Sends a keyboard into its boot loader: 4 bytes. */
  bootEntry: number[]
}
