import { simulatedPaths } from '../../contract/simulation.ts'
import type { Routes } from './route.ts'

/** Degrees Celsius, and the phrase in English and in Chinese. */
const weathers = [
  [24, 'Sunny', '晴'],
  [17, 'Cloudy', '多云'],
  [11, 'Light rain', '小雨'],
  [6, 'Fog', '雾'],
  [-4, 'Snow', '雪'],
] as const

/** The clock site, and a weather service for which every name of letters is a city that always has the same weather. */
export const screenRoutes: Routes = {
  // The time is in the header `Date`, which every reply has.
  [`GET ${simulatedPaths.clock}`]: () => ({ body: '' }),

  [`GET ${simulatedPaths.weather}`]({ query }) {
    const city = query.get('query') ?? ''
    const weather = /^\p{L}[\p{L}\p{M} .'-]*$/u.test(city) ? weathers[city.length % weathers.length] : undefined
    if (!weather) return { body: {} }
    const [celsius, english, chinese] = weather
    const temperature = query.get('unit') === 'f' ? Math.round(celsius * 1.8 + 32) : celsius
    const phrase = query.get('language') === 'en' ? english : chinese
    return { body: { city, day: { temperature: String(temperature), phrase } } }
  },
}
