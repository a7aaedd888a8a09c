import { Component, type ReactNode } from 'react'
import { res } from '../../res/index.ts'
import { wq } from '../../wq/basics.ts'
import { Modal } from './Modal.tsx'

interface ContainedProps {
  /** What is shown; when it changes, an error of the one before is forgotten. */
  subject?: unknown
  /** Where the children are a dialog: closes it, which is then the way on. */
  close?: () => void
  /** Whether the code of the children did not come. Older browsers ask for it only once in the life of a page. */
  isMissing?: () => boolean
  children: ReactNode
}

interface FailureProps {
  wayOn: string
  goOn: () => void
}

const Failure = ({ wayOn, goOn }: FailureProps) => (
  <div className="stop" data-view="Failure" role="alert">
    <h2>{res.text.此页面无法显示()}</h2>
    <wq.Button relative w={200} h={36} mode="Sparker" text={wayOn} clickHandle={goOn} />
  </div>
)

/** An error in the children shows in their place, and the rest of the page goes on. React logs it. */
export class Contained extends Component<ContainedProps> {
  override state = { hasFailed: false, subject: this.props.subject }

  static getDerivedStateFromError = () => ({ hasFailed: true })

  static getDerivedStateFromProps = ({ subject }: ContainedProps, state: { subject: unknown }) =>
    subject === state.subject ? null : { hasFailed: false, subject }

  override render() {
    const { close, isMissing, children } = this.props
    if (!this.state.hasFailed) return children
    const goOn = isMissing?.() ? () => location.reload() : (close ?? (() => this.setState({ hasFailed: false })))
    if (!close) return <Failure wayOn={res.text.重试()} goOn={goOn} />
    return (
      <Modal view="FailedDialog" label={res.text.此页面无法显示()} onEscape={close}>
        <Failure wayOn={res.text.关闭窗口()} goOn={goOn} />
      </Modal>
    )
  }
}
