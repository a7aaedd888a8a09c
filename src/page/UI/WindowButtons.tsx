import { desktop, startInfo } from '../desktop.ts'
import { res } from '../res/index.ts'
import { useStore } from '../store/store.ts'
import { wq } from '../wq/index.ts'
import { CloseCross } from './utils/CloseCross.tsx'

/** Ends the application. The device service must not go on looking for wireless devices, nor a keyboard report travel. */
export function CloseButton() {
  const { deviceStore } = useStore()
  const close = async () => {
    void desktop().deviceService.changeWirelessLoopStatus('stop')
    await deviceStore.setKeyMagnetismReport(false)
    await desktop().window.close()
  }
  return <CloseCross x={1176} y={14} close={close} />
}

export const WindowButtons = () => (
  <>
    {startInfo().canHide && (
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
