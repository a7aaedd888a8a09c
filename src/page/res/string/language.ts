import type { LanguageKey } from '../../../contract/languages.ts'

let language: LanguageKey = '中文简体'

/** The language of the page. It is fixed for the page's life: a new one shows after a reload. */
export const currentLanguage = (): LanguageKey => language

/** Only for `loadTexts`. */
export function setCurrentLanguage(to: LanguageKey): void {
  language = to
}
