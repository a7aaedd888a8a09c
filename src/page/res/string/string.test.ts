import { renderToStaticMarkup } from 'react-dom/server'
import { describe, expect, test } from 'vitest'
import { type LanguageKey, langueLocaleKArr } from '../../../contract/languages.ts'
import { loadTexts, string, text } from './index.ts'
import type { MessageKey } from './texts/zh-CN.ts'

test('one element stands for each message, whatever it reads', async () => {
  const title = string.宏
  await loadTexts('英语')
  expect(string.宏).toBe(title)
  expect(string.宏编辑).not.toBe(title)
  expect([title, string.宏编辑].map((element) => renderToStaticMarkup(element))).toEqual(['Macro', 'Macro'])
})

/** Lines that the pages join from several texts. */
const lines = {
  welcome: () => `${text.欢迎使用()}VELKAMOR${text.驱动()}`,
  keyTitle: () => `A${text.键设置()}`,
  minutes: () => `5${text.分钟()}`,
  frameLimit: () => `${text.最大只能添加()}25${text.张图片()}`,
  layer: () => `${text.标准层()}_1`,
  screen: () => `${text.屏幕()}2`,
}

test.each<[LanguageKey, Record<keyof typeof lines, string>]>([
  [
    '英语',
    {
      welcome: 'Welcome to VELKAMOR Driver',
      keyTitle: 'A Key Setting',
      minutes: '5Mins',
      frameLimit: 'At most 25 frames can be added',
      layer: 'Layer_1',
      screen: 'Screen2',
    },
  ],
  [
    '中文简体',
    {
      welcome: '欢迎使用VELKAMOR驱动',
      keyTitle: 'A键设置',
      minutes: '5分钟',
      frameLimit: '最大只能添加25帧',
      layer: '配置层_1',
      screen: '屏幕2',
    },
  ],
  [
    '德语',
    {
      welcome: 'Willkommen beim VELKAMOR Treiber',
      keyTitle: 'A belegen',
      minutes: '5 Min.',
      frameLimit: 'Höchstens 25 Bilder',
      layer: 'Ebene_1',
      screen: 'Bildschirm 2',
    },
  ],
  [
    '日语',
    {
      welcome: 'ようこそ VELKAMOR ドライバーへ',
      keyTitle: 'A キーの設定',
      minutes: '5分',
      frameLimit: '追加できるのは最大25フレームです',
      layer: 'レイヤー_1',
      screen: '画面2',
    },
  ],
])('joined lines read well in %s', async (language, expected) => {
  await loadTexts(language)
  expect(Object.fromEntries(Object.entries(lines).map(([name, line]) => [name, line()]))).toEqual(expected)
})

/** Choices that stand side by side, some of which pages tell apart by their wording. */
const choices: MessageKey[][] = [
  ['组合键', '宏', '基本功能', '鼠标'],
  ['橡皮擦', '画笔工具'],
  ['黑白模式', 'rgb模式'],
  ['画板帧', '上传文件'],
  ['色情低俗', '政治敏感', '涉及违法', '其他'],
  ['图片', '图片名称', '尺寸', '用户名', '时间', '下载量', '下载', '赞', '踩', '举报', '删除'],
  ['名称', '重命名', '分享', '写入', '删除'],
  ['行程设置', '动态键程', '按住单击', '切换开关'],
  ['长按', '连点'],
  ['舒适模式', '灵敏模式', '游戏模式', '自定义模式'],
  ['静止', '左移', '右移'],
  ['原图', '流光', '霓虹', '呼吸'],
  ['上', '下', '左', '右', '垂直', '分离', '横断', '外扩', '吸引', '逆时针', '顺时针', '单列', 'z字型', '折返'],
  ['新的宏_', '新建文件夹_', '新的配置_'],
]

describe.each(langueLocaleKArr)('%s', (language) => {
  test('tells choices apart', async () => {
    await loadTexts(language)
    for (const keys of choices) {
      const texts = keys.map((key) => text[key]())
      expect(new Set(texts).size, texts.join(' | ')).toBe(keys.length)
    }
  })
})
