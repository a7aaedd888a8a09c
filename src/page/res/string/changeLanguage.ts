import { type LanguageKey, languageForLocale, toStoredLanguage } from '../../../contract/languages.ts'
import { desktop, startInfo } from '../../desktop.ts'

/** Stores the user's choice of language, or the system's own without one. It shows when the page is loaded again. */
export async function changeLanguage(choice?: LanguageKey): Promise<void> {
  const { company } = desktop()
  if (choice) return company.changeLanguage(toStoredLanguage(choice), true)
  const { locale, kLanguage } = startInfo()
  return company.changeLanguage(languageForLocale(locale, kLanguage))
}
