import type { ServicesOperations } from '../../contract/desktop.ts'
import { parseJson } from '../parseJson.ts'
import { request } from './request.ts'
import type { ServiceSettings } from './settings.ts'

const timeLimit = 5000

const get = (address: string, query: Record<string, string>) =>
  request(address && `${address}?${new URLSearchParams(query)}`, { signal: AbortSignal.timeout(timeLimit) })

/** What a keyboard's screen shows of the outside world. */
export const screenServices = ({
  clock,
  weather,
}: ServiceSettings): Pick<ServicesOperations, 'webTime' | 'weather'> => ({
  async webTime() {
    const answer = await get(clock, { '': String(Date.now()) })
    const time = Date.parse(answer?.headers.get('date') ?? '')
    return Number.isNaN(time) ? undefined : time
  },

  async weather(city, english) {
    const answer = await get(weather.address, {
      version: 'day',
      unit: english ? 'f' : 'm',
      language: english ? 'en' : 'zh',
      query: city,
      appid: weather.appid,
      appsecret: weather.appsecret,
    })
    const text = answer?.ok ? await answer.text().catch(() => '') : ''
    const found = parseJson(text) as { city?: unknown; day?: { temperature?: unknown; phrase?: unknown } } | undefined
    const phrase = found?.day?.phrase
    if (typeof phrase !== 'string' || !phrase) return undefined
    const temperature = Number.parseInt(String(found?.day?.temperature), 10) || 0
    return { city: String(found?.city ?? city), temperature, phrase }
  },
})
