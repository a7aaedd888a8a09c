import { res } from '../../res/index.ts'
import { wq } from '../../wq/basics.ts'

interface CloseCrossProps {
  x: number
  y: number
  close: () => void
}

/** The cross in the upper right corner of a window or dialog. */
export const CloseCross = ({ x, y, close }: CloseCrossProps) => (
  <wq.ImgButton
    {...{ x, y }}
    w={28}
    h={28}
    img={{ path: res.img.close, w: 13, h: 13 }}
    label={res.text.关闭窗口()}
    clickHandle={close}
  />
)
