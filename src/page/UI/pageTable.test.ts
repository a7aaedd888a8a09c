import { beforeAll, expect, test } from 'vitest'
import { supportDev } from '../../catalogue/supportDev.ts'
import type { DeviceTypeRecord } from '../../contract/device.ts'
import { connectDesktop } from '../desktop.ts'
import { pageTable } from './pageTable.ts'

beforeAll(() =>
  connectDesktop({ desktop: {}, on: () => () => {}, start: { platform: 'linux', services: {} } } as never),
)

const titles = (device: Partial<DeviceTypeRecord> | undefined) =>
  pageTable(device as DeviceTypeRecord).map(({ title, subPages }) => [
    title,
    ...subPages.flatMap((sub) => sub.title?.() ?? []),
  ])

const lights = { light: { isRgb: true, types: [] }, reportRate: [] }
const sleep = { min: 1, max: 60, min_deep: 10, max_deep: 60 }

test('the pages follow from the device', () => {
  const board = { type: 'keyboard', layout: lights } as const
  expect(titles(board)).toEqual([['主要设置'], ['灯光设置', '灯光'], ['宏编辑', '宏文件'], ['支持']])
  expect(titles({ ...board, layout: undefined }).map(([title]) => title)).not.toContain('灯光设置')
  expect(titles({ ...board, layout: undefined, otherSetting: { sleep_bt: sleep } })).toContainEqual([
    '灯光设置',
    '睡眠设置',
  ])
  expect(titles({ ...board, logoLayout: lights, otherSetting: { magnetism: true } }).slice(0, 3)).toEqual([
    ['主要设置'],
    ['磁轴设置'],
    ['灯光设置', '灯光', '灯带'],
  ])
  expect(titles({ type: 'mouse', layout: lights }).slice(0, 2)).toEqual([
    ['主要设置', 'CPI', 'SENSOR'],
    ['灯光设置', '灯光'],
  ])
})

test('every device of the catalogue has a first page', () => {
  expect(supportDev.filter((device) => !pageTable(device)[0]?.subPages.length)).toEqual([])
})
