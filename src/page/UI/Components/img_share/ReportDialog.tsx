import { useState } from 'react'
import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { SharingBox } from './SharingBox.tsx'

const MAX_TEXT = 200
const reasons = ['色情低俗', '政治敏感', '涉及违法', '其他'] as const

interface ReportDialogProps {
  report: (reason: string, description: string) => void
  close: () => void
}

/** Asks why a shared picture should go. */
export function ReportDialog({ report, close }: ReportDialogProps) {
  const { text } = res
  const [reason, setReason] = useState<(typeof reasons)[number]>('其他')
  const [description, setDescription] = useState('')
  const confirm = () => {
    report(text[reason](), description)
    close()
  }
  return (
    <SharingBox view="ImageReportPage" title={text.举报()} confirm={confirm} close={close}>
      <p>{text.你对内容不喜欢的原因是()}</p>
      <div className="reasons">
        {reasons.map((name) => (
          <wq.RadioButton
            key={name}
            relative
            h={20}
            name="reason"
            text={text[name]()}
            isChecked={name === reason}
            clickHandle={() => setReason(name)}
          />
        ))}
      </div>
      <p>{text.请输入你的举报原因()}</p>
      <wq.TextArea
        relative
        h={70}
        placeholder={text.请输入你的举报原因()}
        value={description}
        maxLength={MAX_TEXT}
        setValue={({ target }) => setDescription(target.value)}
      />
    </SharingBox>
  )
}
