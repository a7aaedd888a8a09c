import { desktop, startInfo } from '../desktop.ts'
import { res } from '../res/index.ts'
import { wq } from '../wq/basics.ts'
import { CloseCross } from './utils/CloseCross.tsx'

export const CloseButton = () => <CloseCross x={1176} y={14} close={() => desktop().window.close()} />

export const WindowButtons = () => (
  <>
    {startInfo().hasOwnWindow && (
      <wq.ImgButton
        x={1144}
        y={14}
        w={28}
        h={28}
        img={{ path: res.img.minimize, w: 13, h: 13 }}
        label={res.text.最小化()}
        clickHandle={() => desktop().window.hide()}
      />
    )}
    <CloseButton />
  </>
)
