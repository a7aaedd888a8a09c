import { observer } from 'mobx-react-lite'
import { useStore } from '../../../store/store.ts'
import { writeAnimation } from '../light/writeAnimation.ts'
import { SharedImages } from './SharedImages.tsx'

/** Animations of the key lights that users shared for the current model. */
export const LightImgSchemes = observer(() => {
  const { deviceStore, shareImageStore } = useStore()
  const { currentDev } = deviceStore
  if (!currentDev) return null
  return (
    <SharedImages
      view="LightImgSchemes"
      isLight
      nameTitle="动画名称"
      write={(item) => writeAnimation(() => shareImageStore.LightImgUploadTime(item, currentDev.defaultMatrix))}
    />
  )
})
