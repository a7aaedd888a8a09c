import { createElement, type ReactElement } from 'react'
import { fromStoredLanguage, type LanguageKey } from '../../../contract/languages.ts'
import { startInfo } from '../../desktop.ts'
import { setCurrentLanguage } from './language.ts'
import type { MessageKey, Texts } from './texts/zh-CN.ts'

/** The one place that names the files: a language without one does not compile. */
const files: Record<LanguageKey, () => Promise<{ texts: Texts }>> = {
  中文简体: () => import('./texts/zh-CN.ts'),
  英语: () => import('./texts/en.ts'),
  德语: () => import('./texts/de.ts'),
  越南语: () => import('./texts/vi.ts'),
  泰语: () => import('./texts/th.ts'),
  中文繁体: () => import('./texts/zh-TW.ts'),
  韩语: () => import('./texts/ko.ts'),
  西班牙语: () => import('./texts/es.ts'),
  葡萄牙语: () => import('./texts/pt.ts'),
  捷克语: () => import('./texts/cs.ts'),
  日语: () => import('./texts/ja.ts'),
  法语: () => import('./texts/fr.ts'),
  意大利语: () => import('./texts/it.ts'),
  瑞典语: () => import('./texts/sv.ts'),
  乌克兰语: () => import('./texts/uk.ts'),
  土耳其语: () => import('./texts/tr.ts'),
  俄语: () => import('./texts/ru.ts'),
}

let texts: Texts | undefined

/** Loads the texts of the language in use. Awaited once, after the page is connected and before its first view. */
export async function loadTexts(language: LanguageKey = fromStoredLanguage(startInfo().blockCloud)): Promise<void> {
  texts = (await files[language]()).texts
  setCurrentLanguage(language)
}

/** The text of a message; its key as long as no texts are loaded. */
const read = (key: MessageKey): string => texts?.[key] ?? key

/** One value for each message key, made when it is first asked for and then kept. */
function byMessageKey<T>(make: (key: MessageKey) => T): Readonly<Record<MessageKey, T>> {
  const made = {} as Record<MessageKey, T>
  return new Proxy(made, {
    get: (_, key: MessageKey) => {
      made[key] ??= make(key)
      return made[key]
    },
  })
}

const Message = ({ name }: { name: MessageKey }): string => read(name)

/** `text.保存()` gives the text of a message. */
export const text = byMessageKey((key) => () => read(key))

/** `string.保存` is the view element of a message, the same one each time. */
export const string: Readonly<Record<MessageKey, ReactElement>> = byMessageKey((key) =>
  createElement(Message, { name: key }),
)
