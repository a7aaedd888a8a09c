import { expect, onTestFinished, test, vi } from 'vitest'
import { openStores } from '../../../test/support/stores.ts'
import { startTestServer } from '../../../test/support/webServer.ts'
import { startInfo } from '../desktop.ts'

vi.mock('../utils/timeFunc.ts', () => import('../../../test/support/quickTime.ts'))

const KEYBOARD = 'qv200_k104_0534'

test('the version and each model are reported once, the main page at first and at each change', async () => {
  const server = await startTestServer({})
  onTestFinished(server.close)
  const stores = await openStores([KEYBOARD], { analytics: { address: server.address, account: '123456789' } })
  onTestFinished(stores.close)
  onTestFinished(stores.pageStore.reportPages())
  await stores.control.unplug(KEYBOARD)
  await vi.waitFor(() => expect(stores.deviceStore.currentDev).toBeUndefined(), 15_000)
  await stores.select(KEYBOARD)
  stores.pageStore.setPageIndex(2)

  const reports = () =>
    server.asked
      .map(({ body }) => new URLSearchParams(String(body)))
      .filter((report) => report.get('tid') === 'UA-123456789-1')
      .map((report) => report.get('dp') ?? `${report.get('ec')} ${report.get('ea')}`)
  await expect.poll(reports, { timeout: 15_000 }).toContain('宏编辑')
  expect(reports().sort()).toEqual([
    `appVersion ${startInfo().kAppVersion}`,
    expect.stringMatching(/^lintaver qv200_k104_0534_/),
    '主要设置',
    '宏编辑',
  ])
})
