/** A key of the UI languages; also the name of its column in the text table. */
export type LanguageKey =
  | '中文简体'
  | '英语'
  | '德语'
  | '越南语'
  | '泰语'
  | '中文繁体'
  | '韩语'
  | '西班牙语'
  | '葡萄牙语'
  | '捷克语'
  | '日语'
  | '法语'
  | '意大利语'
  | '瑞典语'
  | '乌克兰语'
  | '土耳其语'
  | '俄语'

/** How `CONFIG.json` keeps a language: false is 中文简体, true is 英语, every other key is itself. */
export type StoredLanguage = boolean | LanguageKey

/** What the build's company configuration and version record say. */
export interface BuildSettings {
  kAppVersion: string
  kSDKVersion: string
  kBaseAppVersion: string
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

/** A picture in the company folder, and the web page that it leads to. */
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
