import { fromStoredLanguage, langueLocale } from '../../../../contract/languages.ts'
import { startInfo } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { changeLanguage } from '../../../res/string/changeLanguage.ts'
import { wq } from '../../../wq/index.ts'
import { isSaved } from './isSaved.ts'

/** The system's language or one of the user's choice. The page starts again in the new one. */
export function LanguageChoice() {
  const { blockCloud, ClickKey, kLanguage } = startInfo()
  const automatic = res.text.自动识别()
  const current = ClickKey ? langueLocale[fromStoredLanguage(blockCloud)].name : automatic
  const entries = [automatic, ...kLanguage.map((key) => langueLocale[key]?.name ?? key)]

  const choose = async (place: number) => {
    if (entries[place] === current) return
    if (await isSaved(changeLanguage(kLanguage[place - 1]))) location.reload()
  }
  return (
    <wq.ComboBox
      relative
      w={170}
      h={30}
      label={res.text.语言设置()}
      modes={entries}
      selectedValue={current}
      onChange={choose}
    />
  )
}
