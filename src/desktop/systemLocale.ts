import { langueLocale } from '../contract/languages.ts'

const listed = Object.values(langueLocale).flatMap(({ locale }) => locale.map((name) => name.toLowerCase()))

/** The system's locale in lower case, as the table of languages names it: without a region that it doesn't list. */
export function systemLocale(name = Intl.DateTimeFormat().resolvedOptions().locale): string {
  const { language, region, script } = new Intl.Locale(name).maximize()
  // Chinese goes by its script, wherever it is read.
  if (language === 'zh') return script === 'Hant' ? 'zh-tw' : 'zh-cn'
  const whole = `${language}-${region}`.toLowerCase()
  return listed.includes(whole) ? whole : language
}
