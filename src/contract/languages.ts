/** A language of the interface, by its Chinese name. */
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

/** The languages of the interface with the name shown for each and the system locales that select it. */
export const langueLocale: Record<LanguageKey, { name: string; locale: readonly string[] }> = {
  中文简体: { name: '中文简体', locale: ['zh', 'zh-cn'] },
  英语: { name: 'English', locale: ['en', 'en-au', 'en-ca', 'en-gb', 'en-nz', 'en-us', 'en-za'] },
  德语: { name: 'German', locale: ['de', 'de-at', 'de-ch', 'de-de'] },
  越南语: { name: 'Tiếng Việt', locale: ['vi'] },
  泰语: { name: 'ภาษาไทย', locale: ['th'] },
  中文繁体: { name: '中文繁體', locale: ['zh-tw'] },
  韩语: { name: '한글', locale: ['ko'] },
  西班牙语: { name: 'Spanish', locale: ['es', 'es-419'] },
  葡萄牙语: { name: 'Portuguese', locale: ['pt', 'pt-BR', 'pt-PT'] },
  捷克语: { name: 'Čeština', locale: ['cs', 'cs_CZ'] },
  日语: { name: 'Japanese', locale: ['ja'] },
  法语: { name: 'French', locale: ['fr', 'fr-CA', 'fr-CH', 'fr-FR'] },
  意大利语: { name: 'Italian', locale: ['it', 'it-CH', 'it-IT'] },
  瑞典语: { name: 'Swedish', locale: ['sv'] },
  乌克兰语: { name: 'Ukrainian', locale: ['uk'] },
  土耳其语: { name: 'Turkish', locale: ['tr'] },
  俄语: { name: 'Russian', locale: ['ru'] },
}

export const langueLocaleKArr = Object.keys(langueLocale) as LanguageKey[]

/** The language of a system locale, given in lower case. Whole names only: fr-be is no French of this table. */
export const getLanguage = (locale: string): LanguageKey =>
  langueLocaleKArr.find((key) => langueLocale[key].locale.some((name) => name.toLowerCase() === locale)) ?? '英语'

export const toStoredLanguage = (key: LanguageKey): StoredLanguage =>
  key === '英语' ? true : key === '中文简体' ? false : key

export const fromStoredLanguage = (stored: StoredLanguage | undefined): LanguageKey =>
  langueLocaleKArr.find((key) => key === stored) ?? (stored ? '英语' : '中文简体')

/** A language counts only if it is offered; otherwise the first offered one does. */
export const offeredLanguage = (key: LanguageKey, offered: readonly LanguageKey[]): StoredLanguage =>
  toStoredLanguage(offered.includes(key) ? key : (offered[0] ?? '英语'))

/** What is stored when the system's locale, in lower case, chooses among the offered languages. */
export function languageForLocale(locale: string, offered: readonly LanguageKey[]): StoredLanguage {
  const wanted = getLanguage(locale)
  return offeredLanguage(!offered.includes(wanted) && offered.includes('中文简体') ? '英语' : wanted, offered)
}
