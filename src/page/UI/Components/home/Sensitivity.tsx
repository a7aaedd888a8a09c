import { observer } from 'mobx-react-lite'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { Text } from '../../../wq/text.tsx'

/** How long a key has to rest before its press counts, where the device lets it be set. */
export const Sensitivity = observer(() => {
  const { deviceStore, otherStore } = useStore()
  const max = deviceStore.currentDev?.deviceType.otherSetting?.deBounce
  if (max === undefined) return null
  return (
    <div className="home-sensitivity">
      <Text type="SubTitle" text={res.text.按键灵敏度()} />
      <wq.LightRange
        relative
        w="auto"
        h={27}
        label={res.text.按键灵敏度()}
        min={1}
        max={max}
        value={Math.min(otherStore.currentOther.deBounce ?? 0, max)}
        leftDescription={res.text.快()}
        rightDescription={res.text.慢()}
        setValue={deviceStore.setDeBounce}
      />
    </div>
  )
})
