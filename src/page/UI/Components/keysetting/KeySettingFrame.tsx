import type { ReactNode } from 'react'
import { res } from '../../../res/index.ts'
import type { MessageKey } from '../../../res/string/texts/zh-CN.ts'
import { wq } from '../../../wq/index.ts'
import { CloseCross } from '../../utils/CloseCross.tsx'
import { Modal } from '../../utils/Modal.tsx'
import { spokenLegend } from '../keyPath/legend.ts'
import './keySetting.css'

interface KeySettingFrameProps {
  view: string
  /** The key's legend. */
  title: string
  tabs: readonly MessageKey[]
  tab: number
  setTab: (tab: number) => void
  close: () => void
  children: ReactNode
}

/** The box of the dialogs that give a key its function: heading, close button and tabs. */
export const KeySettingFrame = ({ view, title, tabs, tab, setTab, close, children }: KeySettingFrameProps) => {
  const heading = spokenLegend(title) + res.text.键设置()
  return (
    <Modal view={view} label={heading} onEscape={close}>
      <wq.View form="背景页" />
      <wq.View x={370} y={149} w={480} h={431} form="弹出框">
        <wq.TextEll x={50} y={20} w={380} h={28} type="弹框标题" text={heading} />
        <CloseCross x={440} y={16} close={close} />
        <wq.FlexView x={40} y={66} w={400} h={32} className="key-tabs">
          {tabs.map((name, place) => (
            <wq.Button
              key={name}
              relative
              w="auto"
              h={30}
              mode="按键设置"
              text={res.text[name]()}
              textW="auto"
              isHighlight={place === tab}
              clickHandle={() => setTab(place)}
            />
          ))}
        </wq.FlexView>
        {children}
      </wq.View>
    </Modal>
  )
}
