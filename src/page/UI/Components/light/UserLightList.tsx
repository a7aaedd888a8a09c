import { observer } from 'mobx-react-lite'
import { useStore } from '../../../store/store.ts'
import { WorkList } from '../works/WorkList.tsx'
import { writeAnimation } from './writeAnimation.ts'

/** The animations that the user has kept on this machine. */
export const UserLightList = observer(() => {
  const { deviceStore, lightPageStore, shareImageStore, userGifStore } = useStore()
  const device = deviceStore.currentDev
  if (!device) return null

  const read = (file: Uint8Array) => userGifStore.keyboardGIF2frames(device.deviceType.id, file, device.defaultMatrix)
  const open = async (file: Uint8Array) => {
    const animation = await read(file)
    if (!animation || deviceStore.currentDev !== device) return
    userGifStore.takeAnimation(animation)
    lightPageStore.setPageIndex(0)
    await deviceStore.setLightSetting({ type: 'LightUserColor' })
  }
  return (
    <WorkList
      view="UserLightList"
      works={shareImageStore.localLightImgList}
      open={open}
      share={(file) => shareImageStore.askToShare(file, 'keys')}
      write={(file) => writeAnimation(() => read(file))}
    />
  )
})
