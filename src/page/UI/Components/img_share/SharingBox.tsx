import type { ReactNode } from 'react'
import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { Modal } from '../../utils/Modal.tsx'
import './sharingBox.css'

interface SharingBoxProps {
  view: string
  title: string
  confirm: () => void
  close: () => void
  children: ReactNode
}

/** The box of the sharing dialogs. */
export const SharingBox = ({ view, title, confirm, close, children }: SharingBoxProps) => (
  <Modal view={view} label={title} onEscape={close}>
    <wq.View form="picPreview" clickHandle={close} />
    <div className="sharing-box">
      <h2>{title}</h2>
      {children}
      <footer>
        <wq.Button relative w={120} h={30} mode="Border" text={res.text.取消()} clickHandle={close} />
        <wq.Button relative w={120} h={30} mode="Sparker" text={res.text.确定()} clickHandle={confirm} />
      </footer>
    </div>
  </Modal>
)
