import { once } from 'node:events'
import { mkdtempSync, rmSync } from 'node:fs'
import { get } from 'node:http'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, onTestFinished, test } from 'vitest'
import { type StandInOptions, startStandIn } from '../service.ts'

async function start(options?: StandInOptions) {
  const standIn = await startStandIn(options)
  onTestFinished(standIn.stop)
  const post = (path: string, body = '{}') =>
    fetch(`http://127.0.0.1:${standIn.port}/upgrade/${path}`, { method: 'POST', body })
  return { ...standIn, post, ask: async (path: string, body?: string) => (await post(path, body)).json() }
}

test('only firmware is offered at first, and an ordered offer outlives a restart', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'services-'))
  onTestFinished(() => rmSync(folder, { recursive: true }))
  const webStateFile = join(folder, 'services.json')
  const first = await start({ webStateFile })
  expect(await first.ask('get_fw_version', '{"dev_id":2057}')).toMatchObject({ code: 0 })
  // A mouse takes none.
  for (const path of ['get_app_version', 'get_vex_version', 'get_fw_version'])
    expect(await first.ask(path, '{"dev_id":923}')).toEqual({ code: 1, err_message: 'Record not found' })

  await first.control.offer('application', '300.0.0')
  const second = await start({ webStateFile })
  expect(await second.ask('get_app_version')).toMatchObject({ data: { version_str: '300.0.0' } })
})

test('a fault hits its path as often as ordered, and a stalled answer goes on when it is mended', async () => {
  const { control, post, ask } = await start()
  await control.webFault('/upgrade/get_app', 'proxy', { times: 2 })
  const statuses = []
  for (const path of ['get_vex_version', 'get_app_version', 'get_app_version', 'get_app_version', 'get_fw_version'])
    statuses.push((await post(path, 'no JSON')).status)
  expect(statuses).toEqual([200, 502, 502, 200, 400])

  await control.webFault('/', 'cut')
  await expect(ask('get_app_version')).rejects.toThrow()

  await control.webFault('/', 'stall')
  const stalled = await post('get_app_version')
  await control.webMend()
  expect(await stalled.json()).toMatchObject({ code: 1 })
})

test.each([
  [{}, 200],
  [{ Origin: 'https://example.org' }, 403],
  [{ 'Sec-Fetch-Site': 'cross-site' }, 403],
  [{ Host: 'rebound.example.org:3814' }, 403],
])('only programs are served, no web page: %j gets %i', async (headers, status) => {
  const { port } = await start()
  const [answer] = await once(get(`http://127.0.0.1:${port}/clock`, { headers, agent: false }), 'response')
  expect(answer.resume().statusCode).toBe(status)
})
