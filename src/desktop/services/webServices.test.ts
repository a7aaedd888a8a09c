import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { startTestServer, type TestServer } from '../../../test/support/webServer.ts'
import { analytics } from './analytics.ts'
import { request } from './request.ts'
import { screenServices } from './screenServices.ts'
import type { ServiceSettings } from './settings.ts'

let server: TestServer
beforeEach(async () => {
  server = await startTestServer({})
})
afterEach(() => server.close())

const services = (address = server.address) =>
  screenServices({ clock: address, weather: { address, appid: '1', appsecret: 's' } } as ServiceSettings)

test('the time is that of the clock site', async () => {
  server.answers['/'] = { headers: { Date: 'Wed, 01 May 2024 10:00:00 GMT' }, body: {} }
  expect(await services().webTime()).toBe(Date.UTC(2024, 4, 1, 10))
  server.answers['/'] = { headers: { Date: 'Wed, 01 May 99999 10:00:00 GMT' }, body: {} }
  expect(await services().webTime()).toBeUndefined()
  expect(await services('').webTime()).toBeUndefined()
  expect(await services('http://example.org').webTime()).toBeUndefined()
})

test('a redirect is followed to safe addresses only, and never with what was sent', async () => {
  server.answers['/there'] = { body: {} }
  const redirected = async (location: string, init?: RequestInit) => {
    server.answers['/'] = { status: 307, headers: { Location: location }, body: {} }
    return (await request(server.address, init))?.status
  }
  expect(await redirected('/there')).toBe(200)
  expect(await redirected('/there', { method: 'POST', body: 'password' })).toBe(307)
  // It is this machine, too, by a name that isn't taken for it.
  expect(await redirected(`${server.address.replace('127.0.0.1', '0.0.0.0')}/there`)).toBeUndefined()
  expect(await redirected('/')).toBe(307)
  expect(server.asked.filter(({ path }) => path === '/there')).toHaveLength(1)
})

test('the weather is asked in the language of the interface', async () => {
  server.answers['/'] = { body: { city: 'Köln', day: { temperature: '-5', phrase: '雪' } } }
  expect(await services().weather('köln & mehr', false)).toEqual({ city: 'Köln', temperature: -5, phrase: '雪' })
  expect(server.asked[0]?.path).toBe('/?version=day&unit=m&language=zh&query=k%C3%B6ln+%26+mehr&appid=1&appsecret=s')
})

test.each([
  { city: 'Nowhere' },
  { day: { temperature: 'warm', phrase: 'Sunny' } },
  { day: { temperature: '300', phrase: 'Sunny' } },
  { day: { temperature: '20', phrase: ['Sunny'] } },
  [],
])('%j is no weather', async (body) => {
  server.answers['/'] = { body }
  expect(await services().weather('here', true)).toBeUndefined()
})

test('usage reports go to both properties of the account, from one client', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'analytics-'))
  server.answers['/'] = { body: {} }
  const track = (address: string) =>
    analytics({ address, account: '123456789' }, folder).track({ t: 'pageview', dp: 'help' })
  await track('')
  expect(server.asked).toEqual([])
  await track(server.address)
  await track(server.address)
  const reports = server.asked.map(({ body }) => new URLSearchParams(String(body)))
  expect(reports.map((report) => report.get('tid'))).toEqual([
    'UA-123456789-1',
    'UA-123456789-2',
    'UA-123456789-1',
    'UA-123456789-2',
  ])
  expect(new Set(reports.map((report) => report.get('cid'))).size).toBe(1)
  expect(reports[0]?.get('dp')).toBe('help')
  rmSync(folder, { recursive: true })
})
