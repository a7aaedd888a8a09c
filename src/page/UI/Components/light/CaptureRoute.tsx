import { observer } from 'mobx-react-lite'
import type { LightSetting } from '../../../../contract/profile.ts'
import { isMac } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'

const ROUTES = ['wasapi', 'LT Native']

/** Who listens to the music or looks at the screen for an effect that follows them: the device service or this page. */
export const CaptureRoute = observer(({ light }: { light: LightSetting | undefined }) => {
  const { blockSetLight, isMusicNative, isScreenNative, setIsMusicNative, setIsScreenNative } = useStore().deviceStore
  const route = {
    LightMusicFollow2: { label: res.text.音频驱动(), isNative: isMusicNative, choose: setIsMusicNative },
    LightScreenColor: { label: res.text.光影驱动(), isNative: isScreenNative, choose: setIsScreenNative },
  }[light?.type ?? '']
  if (!route || blockSetLight || isMac()) return null
  return (
    <div className="light-line">
      {route.label}
      <wq.ComboBox
        relative
        w={120}
        h={28}
        label={route.label}
        modes={ROUTES}
        selectedValue={ROUTES[route.isNative ? 1 : 0] ?? ''}
        onChange={(place) => route.choose(place === 1)}
      />
      <wq.HelpBox
        relative
        w={21}
        h={21}
        title={res.text.如果wasapi线路无法正常输出请更换LTNative线路()}
        titleX={200}
        titleW={300}
      />
    </div>
  )
})
