import type { ServicesOperations } from '../../contract/desktop.ts'
import { weatherReply } from '../../contract/schemas/weather.ts'
import { readReply } from './replies.ts'
import { request } from './request.ts'
import type { ServiceSettings } from './settings.ts'

const timeLimit = 5000
/** A header with a later date is nonsense. */
const endOfTime = Date.UTC(2200, 0)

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
    return time > 0 && time < endOfTime ? time : undefined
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
    const { data } = await readReply(answer?.ok ? answer : undefined, weatherReply)
    return data && { city: data.city ?? city, ...data.day }
  },
})
