import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import { startInfo } from '../../../desktop.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { hasService } from '../../hasService.ts'
import { checkSilently, openAppUpgrade, openDevUpgrade } from '../upgrade/openUpgrade.ts'
import { Calibration } from './Calibration.tsx'
import { Card } from './Card.tsx'
import { firmwareText } from './firmwareText.ts'
import { LanguageChoice } from './LanguageChoice.tsx'
import { StartAtLogin } from './StartAtLogin.tsx'
import { UpgradeButton } from './UpgradeButton.tsx'

/** Versions, language and the care of the switches. */
export const Support = observer(() => {
  const { deviceStore, upgradeStore } = useStore()
  const { kAppVersion, kSingleLanguage } = startInfo()
  const canUpgrade = hasService('upgrade')
  useEffect(() => {
    if (canUpgrade) void checkSilently()
  }, [canUpgrade])
  return (
    <div className="support scroll-y" data-view="Support">
      <Card title={res.text.驱动版本()}>
        <p>{kAppVersion}</p>
        {canUpgrade && (
          <UpgradeButton
            text={res.text.检查更新()}
            isMarked={upgradeStore.appNeedUpgrade || upgradeStore.vexNeedUpgrade}
            clickHandle={openAppUpgrade}
          />
        )}
      </Card>
      <Card title={res.text.固件版本()}>
        <p>{firmwareText(deviceStore)}</p>
        {canUpgrade && (
          <UpgradeButton
            text={res.text.升级固件()}
            isMarked={upgradeStore.oldFirmware.length > 0}
            clickHandle={openDevUpgrade}
          />
        )}
      </Card>
      {!kSingleLanguage && (
        <Card title={res.text.语言设置()}>
          <LanguageChoice />
        </Card>
      )}
      <Card title={res.text.开机自启()}>
        <StartAtLogin />
      </Card>
      {deviceStore.currentDev?.deviceType.otherSetting?.magnetism && (
        <Card title={res.text.最大行程校准()}>
          <Calibration />
        </Card>
      )}
    </div>
  )
})
