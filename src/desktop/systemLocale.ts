import { langueLocale } from '../contract/languages.ts'

const listed = Object.values(langueLocale).flatMap(({ locale }) => locale.map((name) => name.toLowerCase()))

function parseLocale(name: string): Intl.Locale {
  try {
    // The system's "de_DE@euro" arrives as "de-DE-x-lvariant-euro", which Node.js then refuses.
    return new Intl.Locale(name.replace(/-x-.*/, ''))
  } catch {
    return new Intl.Locale('en')
  }
}

/** The system's locale in lower case, as the table of languages names it: without a region that it doesn't list. */
export function systemLocale(name = Intl.DateTimeFormat().resolvedOptions().locale): string {
  const { language, region, script } = parseLocale(name).maximize()
  // Chinese goes by its script, wherever it is read.
  if (language === 'zh') return script === 'Hant' ? 'zh-tw' : 'zh-cn'
  const whole = `${language}-${region}`.toLowerCase()
  return listed.includes(whole) ? whole : language
}
