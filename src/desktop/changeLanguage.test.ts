import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { copySettings } from '../../test/support/settings.ts'
import {
  fromStoredLanguage,
  getLanguage,
  type LanguageKey,
  languageForLocale,
  type StoredLanguage,
} from '../contract/languages.ts'
import { changeLanguage, chooseLanguage } from './changeLanguage.ts'
import { systemLocale } from './systemLocale.ts'

test.each<[string, LanguageKey[], StoredLanguage]>([
  ['zh-tw', ['中文简体', '中文繁体'], '中文繁体'],
  ['zh-hk', ['中文简体', '英语'], true],
  ['zh-cn', ['中文简体', '英语'], false],
  ['pt-br', ['葡萄牙语'], '葡萄牙语'],
  ['fr-be', ['法语', '英语'], true],
  ['de-de', ['中文简体', '英语'], true],
  ['de-de', ['日语', '英语'], '日语'],
  ['de-de', ['日语', '中文简体'], '日语'],
])('the locale %s with %j on offer stores %j', (locale, offered, stored) => {
  expect(languageForLocale(locale, offered)).toBe(stored)
})

test.each(
  Object.entries({
    'ja-JP': '日语',
    'ko-KR': '韩语',
    'ru-RU': '俄语',
    'es-ES': '西班牙语',
    'cs-CZ': '捷克语',
    'pt-BR': '葡萄牙语',
    'fr-BE': '法语',
    'th-TH-u-ca-buddhist': '泰语',
    'zh-Hans-CN': '中文简体',
    'zh-TW': '中文繁体',
    'zh-HK': '中文繁体',
    'nl-NL': '英语',
    // What LANG=de_DE@euro and LANG=@euro become.
    'de-DE-x-lvariant-euro': '德语',
    'und-x-lvariant-euro': '英语',
    'no locale': '英语',
  }),
)('a system set to %s gets %s', (locale, language) => {
  expect(getLanguage(systemLocale(locale))).toBe(language)
})

test('a stored language that is none counts as English', () => {
  expect(
    [true, false, '德语', 'Klingon', undefined].map((stored) => fromStoredLanguage(stored as StoredLanguage)),
  ).toEqual(['英语', '中文简体', '德语', '英语', '中文简体'])
})

test('a choice by hand is kept until the system chooses again', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'language-'))
  await copySettings(folder)
  const written = () => readFileSync(join(folder, 'company/company_lintaver/CONFIG.json'), 'utf8').split('\n')

  await changeLanguage(folder, '德语', true)
  await chooseLanguage(folder, 'en-us')
  expect(written()).toEqual(expect.arrayContaining(['    "blockCloud": "德语",', '    "click": true']))
  await changeLanguage(folder, false)
  expect(written()).toContain('    "blockCloud": false,')
  await chooseLanguage(folder, 'en-us')
  expect(written()).toContain('    "blockCloud": true,')
  rmSync(folder, { recursive: true })
})
