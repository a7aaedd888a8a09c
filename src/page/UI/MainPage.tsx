import { reaction } from 'mobx'
import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import type { ConfigRecord } from '../../contract/profile.ts'
import { openViews } from '../store/openViews.ts'
import { useStore } from '../store/store.ts'
import { Bottom } from './Bottom.tsx'
import { Configuration } from './Components/configuration/Configuration.tsx'
import { Share } from './Components/configuration/Share.tsx'
import { PopUpPage } from './Components/img_share/PopUpPage.tsx'
import { Tips } from './Components/LED/Tips.tsx'
import { PlayScroll } from './Components/light/PlayScroll.tsx'
import { User } from './Components/user/User.tsx'
import { DevSleepLoading, Loading } from './Loading.tsx'
import { MainLayout } from './MainLayout.tsx'
import { Top_zr } from './Top_zr.tsx'
import { Contained } from './utils/Contained.tsx'
import { Progress } from './utils/Progress.tsx'

/** The configuration screen, with what can lie over it. */
export const MainPage = observer(() => {
  const { deviceStore, drawStore, shareStore, userGifStore } = useStore()
  const [configurationOpen, setConfigurationOpen] = useState(false)
  const closeConfiguration = () => setConfigurationOpen(false)
  const [shared, setShared] = useState<ConfigRecord>()
  const closeShare = () => setShared(undefined)

  // A profile is published under the name of the selected device.
  useEffect(
    () =>
      reaction(
        () => deviceStore.currentDev,
        () => setShared(undefined),
      ),
    [deviceStore],
  )

  return (
    <div data-view="MainPage">
      <Top_zr />
      <MainLayout />
      <Bottom {...{ configurationOpen, setConfigurationOpen }} />
      {configurationOpen && (
        <Contained close={closeConfiguration}>
          <Configuration setShareConfig={setShared} close={closeConfiguration} />
        </Contained>
      )}
      {shared && (
        <Contained close={closeShare}>
          <Share type="Config" share={(describe) => shareStore.shareConfig(shared, describe)} close={closeShare} />
        </Contained>
      )}
      <Loading />
      <DevSleepLoading />
      <PopUpPage />
      {drawStore.isUp && <Progress rate={drawStore.percentage} hidAlert up />}
      {drawStore.tipsOpen && (
        <Contained close={() => drawStore.setTipsOpen(false)}>
          <Tips setAgree={drawStore.setTipsOpen} />
        </Contained>
      )}
      {openViews.userOpen && (
        <Contained close={() => (openViews.userOpen = false)}>
          <User />
        </Contained>
      )}
      {userGifStore.play && (
        <Contained close={userGifStore.stopPlay}>
          <PlayScroll />
        </Contained>
      )}
    </div>
  )
})
