import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import { res } from '../../../res/index.ts'
import { GA } from '../../../sdk/GA.ts'
import { openViews } from '../../../store/openViews.ts'
import { useStore } from '../../../store/store.ts'
import { Progress } from '../../utils/Progress.tsx'
import { Warning } from '../../utils/Warning.tsx'

const close = () => (openViews.appUpgradeOpen = false)

/** Asks whether to install the newer application and device service, and shows how far that is. */
export const AppUpgrade = observer(() => {
  const { upgradeStore } = useStore()
  const { upgradeProgressApp: progress, appNeedUpgrade, vexNeedUpgrade } = upgradeStore
  const [running, setRunning] = useState(false)

  useEffect(() => {
    if (running && progress === 1) GA.trackPage('AppUpgradeUI')
  }, [running, progress])

  const upgrade = async () => {
    setRunning(true)
    try {
      await (vexNeedUpgrade && !appNeedUpgrade ? upgradeStore.upgradeVex() : upgradeStore.upgradeApp())
    } finally {
      setRunning(false)
    }
    if (!upgradeStore.appNeedUpgrade && !upgradeStore.vexNeedUpgrade) close()
  }
  // The page stays covered up to the restart, which would break off whatever the user began.
  if (running) return <Progress rate={progress} hidAlert />
  return (
    <Warning
      title={res.text.升级软件()}
      message={res.text.您的软件不是最新版本是否要进行软件升级()}
      cancelHandle={close}
      certainHandle={upgrade}
    />
  )
})
