import { afterAll, beforeAll, expect, it, onTestFinished, vi } from 'vitest'
import { openStores, type Stores } from '../../../../test/support/stores.ts'

vi.mock('../../utils/timeFunc.ts', () => import('../../../../test/support/quickTime.ts'))

const SCREEN = 'qv500_k68jp_2203'
const SYSTEM_INFORMATION = 0x22
const LANGUAGE = 0x27

let stores: Stores
beforeAll(async () => {
  stores = await openStores([SCREEN])
})
afterAll(() => stores.close())

it('shows the language that the screen took', async () => {
  const { deviceStore, control } = stores
  const switchTo = async (on: boolean) => {
    await deviceStore.setOLEDLanguage(on)
    return [(await stores.written(SCREEN, LANGUAGE)).map(([, language]) => language), deviceStore.isSwitch]
  }
  expect(await switchTo(true)).toEqual([[0], true])
  await control.fault(SCREEN, 'refuse', { command: LANGUAGE })
  expect((await switchTo(false))[1]).toBe(true)
  expect(await switchTo(false)).toEqual([[1], false])
})

it('goes on with the system information after a refusal, which it tells, until it is stopped', async () => {
  const { deviceStore, toastStore, control } = stores
  const sent = () => stores.written(SCREEN, SYSTEM_INFORMATION)
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] })
  onTestFinished(() => void vi.useRealTimers())
  toastStore.closeErr()
  await control.fault(SCREEN, 'refuse', { command: SYSTEM_INFORMATION })
  await deviceStore.startSystemInformation()
  vi.advanceTimersByTime(1000)
  await expect.poll(() => toastStore.isError).toBe(true)

  await sent()
  vi.advanceTimersByTime(1000)
  await expect.poll(sent).toHaveLength(1)

  await deviceStore.stopSystemInformation()
  vi.advanceTimersByTime(1000)
  await deviceStore.loadCurrentConfig()
  expect(await sent()).toEqual([])
})
