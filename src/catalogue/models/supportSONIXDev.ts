/*
 * Lists keyboards by USB identity, each entry joining that identity with a lighting menu, a driver
 * and the models that share them. deviceList turns the entries into rows and a table of drivers by
 * name, which supportDev.ts then merges with those of the other lists. An entry without a driver,
 * like the last one, yields a device that is recognised but has no class to drive it.
 */
import { SONIX_VID } from '../../contract/device.ts'
import {
  lintaverMusicLayout,
  lintaverNoRGBLayout,
  lintaverNoRGBLayout2,
  lintaverRGBLayout,
  lintaverRGBLayout2,
  lintaverRGBLayout4,
  lintaverRGBLayoutKB,
} from '../lightLayout/lintaverLayout.ts'
import {
  lintaverCommonLayout,
  lintaverCyclingLayout,
  lintaverMusicNoShapeLayout,
  lintaverNoPicLayout,
  lintaverOneWaveLayout,
  lintaverRippleLayoutThree,
  lintaverRippleWaveLayoutThree,
  lintaverScreenLayout,
  lintaverStarryLayout,
  lintaverWaterLayoutThree,
} from '../lightLayout/lintaverModelLayout.ts'
import { at, deviceList, MAKER, type ModelName } from './deviceList.ts'
import type { Driver, SonixLight } from './driver.ts'

/**
 * Spread at the head of an entry, so that fields written after it win.
 */
const first = { wired: { vid: SONIX_VID, pid: 0x7044 }, usage: 1, usagePage: 0xff13 }
/**
 * The last entry spreads this and then sets its own wired, which replaces vid and pid together and
 * keeps just the report length of 65. With the spread placed after it, pid 0x7d12 would be lost to
 * 0x024f.
 */
const later = { wired: { vid: 0x05ac, pid: 0x024f }, featureReportByteLength: 65 }

/**
 * Several entries share this one object, so variants have to be copies: a field set on it in place
 * would reach all of them.
 */
const marl: Driver = { class: 'Marl' }
/**
 * light('B') gives class 'Marl' with sonixLight 'B', and longPicture around it adds picsCount 6.
 */
const light = (sonixLight: SonixLight): Driver => ({ ...marl, sonixLight })
/** For keys beyond the reach of the usual five packets of a per-key picture. */
const longPicture = (driver: Driver): Driver => ({ ...driver, members: { picsCount: 6 } })

/**
 * A numbered name ends in its id, so 'marl_k87_0003' becomes row 3. at() sets the id where the
 * name has no number, as 45 for 'marl_pro', or where one name serves two ids, as 'marl_k87a_0010'
 * does for 10 and 11. Names without a number must be added to the type here. Ids have to be unique
 * across all lists, because supportDev.ts finds rows by id. An entry without layers gets layer 0
 * and fnLayer 0.
 */
export const supportSONIXDev = deviceList<ModelName<'marl'> | 'orvane' | 'marl' | 'marl_pro'>({}, [
  {
    ...first,
    group: 'lintaver_k',
    layout: lintaverNoRGBLayout,
    driver: { class: 'Orvane' },
    models: { [MAKER]: [at(1, 'orvane')] },
  },
  {
    ...first,
    layout: lintaverRGBLayout,
    driver: marl,
    models: { [MAKER]: [at(2, 'marl'), 'marl_k87_0003', 'marl_k61_0004', 'marl_k68_0005', 'marl_k84_0006'] },
  },
  {
    ...first,
    layout: lintaverRGBLayout,
    driver: longPicture(marl),
    models: { [MAKER]: ['marl_k98_0007', 'marl_k108f_0008'] },
  },
  {
    ...first,
    layout: lintaverRGBLayout,
    driver: light('F'),
    models: { [MAKER]: ['marl_k61g_0009', 'marl_k87a_0010', at(11, 'marl_k87a_0010')] },
  },
  { ...first, layout: lintaverRGBLayout, driver: light('J'), models: { [MAKER]: ['marl_k62_0012'] } },
  { ...first, layers: [3, 0], layout: lintaverRGBLayout, driver: light('K'), models: { [MAKER]: ['marl_k64_0013'] } },
  {
    ...first,
    layout: lintaverRippleLayoutThree,
    driver: longPicture(light('B')),
    models: { [MAKER]: ['marl_k87_0014'] },
  },
  { ...first, layout: lintaverMusicLayout, driver: light('G'), models: { [MAKER]: ['marl_k65_0015'] } },
  { ...first, layout: lintaverMusicNoShapeLayout, driver: light('O'), models: { [MAKER]: ['marl_k84_0016'] } },
  { ...first, layout: lintaverRGBLayoutKB, driver: marl, models: { [MAKER]: ['marl_k61h_0017'] } },
  { ...first, layout: lintaverRGBLayout2, driver: light('L'), models: { [MAKER]: ['marl_k68d_0018'] } },
  { ...first, layout: lintaverRGBLayout4, driver: light('I'), models: { [MAKER]: ['marl_k68a_0019'] } },
  {
    ...later,
    group: 'lintaver_k',
    layout: lintaverNoRGBLayout2,
    driver: { class: 'Orvane', sonixLight: 'Q' },
    models: { [MAKER]: ['marl_k87_0020'] },
  },
  { ...later, layout: lintaverScreenLayout, driver: light('H'), models: { [MAKER]: ['marl_k63s_0021'] } },
  { ...later, layout: lintaverNoPicLayout, driver: light('M'), models: { [MAKER]: ['marl_k68e_0022'] } },
  { ...later, layout: lintaverOneWaveLayout, driver: marl, models: { [MAKER]: ['marl_k69b_0023'] } },
  { ...later, layout: lintaverStarryLayout, driver: light('N'), models: { [MAKER]: ['marl_k87_0024'] } },
  { ...later, layout: lintaverCyclingLayout, driver: light('P'), models: { [MAKER]: ['marl_k84_0025'] } },
  {
    ...later,
    layout: lintaverRippleLayoutThree,
    driver: longPicture(light('B')),
    models: { [MAKER]: ['marl_k87a_0026', 'marl_k98k_0027', 'marl_du108f_0028', 'marl_k100a_0029'] },
  },
  {
    ...later,
    layout: lintaverRippleLayoutThree,
    driver: longPicture(light('C')),
    models: { [MAKER]: ['marl_k97d_0030'] },
  },
  {
    ...later,
    layout: lintaverRippleLayoutThree,
    driver: light('E'),
    models: { [MAKER]: ['marl_k87_0031', 'marl_k70p_0032'] },
  },
  { ...first, layout: lintaverCommonLayout, driver: marl, models: { [MAKER]: [at(45, 'marl_pro')] } },
  {
    ...first,
    layout: lintaverRippleWaveLayoutThree,
    driver: longPicture(light('D')),
    models: { [MAKER]: ['marl_k98_1127'] },
  },
  {
    ...later,
    wired: { vid: SONIX_VID, pid: 0x7d12 },
    layout: lintaverWaterLayoutThree,
    models: { [MAKER]: [at(-1, 'marl_k84_0000')] },
  },
])
