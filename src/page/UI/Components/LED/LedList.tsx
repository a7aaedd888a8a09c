import { observer } from 'mobx-react-lite'
import { fileOf } from '../../../store/pictures/files.ts'
import { useStore } from '../../../store/store.ts'
import { WorkList } from '../works/WorkList.tsx'
import { refusesPictures } from './screen.ts'
import { sendFile } from './sendToScreen.ts'

/** The user's own pictures and animations for the keyboard's screen. */
export const LedList = observer(() => {
  const { drawStore, lightPageStore, shareImageStore } = useStore()
  return (
    <WorkList
      view="LedList"
      works={shareImageStore.localImageList}
      open={async (file) => (await drawStore.load(fileOf(file))) && lightPageStore.setImgIndex(0)}
      share={(file) => shareImageStore.askToShare(file, 'screen')}
      write={(file) => refusesPictures() || sendFile(file)}
    />
  )
})
