import { langueLocale } from '../../../../contract/languages.ts'
import { currentLanguage } from '../../../res/string/language.ts'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

const units: [Intl.RelativeTimeFormatUnit, number][] = [
  ['year', 365 * DAY],
  ['month', 30 * DAY],
  ['day', DAY],
  ['hour', HOUR],
  ['minute', MINUTE],
]

/** How long ago something was, in words of the page's language. */
export function relativeTime(at: number | undefined, now = Date.now()): string {
  if (at === undefined) return ''
  const ago = Math.max(0, now - at)
  const [unit, length] = units.find(([, least]) => ago >= least) ?? ['minute', MINUTE]
  // "Yesterday" and "last month" go by the calendar, and may be wrong for the time gone by.
  const numeric = ago < MINUTE ? 'auto' : 'always'
  const format = new Intl.RelativeTimeFormat(langueLocale[currentLanguage()].locale[0], { numeric })
  return format.format(-Math.floor(ago / length), unit)
}
