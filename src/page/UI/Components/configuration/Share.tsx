import { observer } from 'mobx-react-lite'
import { useState } from 'react'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { SharingBox } from '../img_share/SharingBox.tsx'

interface ShareProps {
  type: 'Config' | 'Macro'
  /** Publishes the item with its description. */
  share: (describe: string) => void
  close: () => void
}

/** Asks for a description of the profile or macro that is about to be shared. */
export const Share = observer(({ type, share, close }: ShareProps) => {
  const { deviceStore } = useStore()
  const [description, setDescription] = useState('')
  return (
    <SharingBox
      view="Share"
      title={type === 'Config' ? res.text.配置分享() : res.text.宏分享()}
      confirm={() => {
        share(description)
        close()
      }}
      close={close}
    >
      <p>
        {res.text.设备名称()}: {deviceStore.currentDev?.deviceType.displayName}
      </p>
      <wq.TextArea
        relative
        h={114}
        placeholder={res.text.设备描述()}
        value={description}
        setValue={({ target }) => setDescription(target.value)}
      />
    </SharingBox>
  )
})
