import { useEffect, useState } from 'react'
import { startInfo } from '../desktop.ts'
import { res } from '../res/index.ts'
import { devlistList } from '../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { GA } from '../sdk/GA.ts'
import { wq } from '../wq/basics.ts'
import { openAppUpgrade } from './Components/upgrade/openUpgrade.ts'
import { hasService } from './hasService.ts'
import { WindowButtons } from './WindowButtons.tsx'

/** Shown while no supported device is connected. */
export function Welcome() {
  const [seen, setSeen] = useState(0)
  useEffect(() => {
    GA.trackPage('welcome')
    // The last device that the service lists, though this build does not know it: its id helps the support.
    const timer = setTimeout(() => setSeen(devlistList.at(-1)?.dev?.id ?? 0), 50)
    return () => clearTimeout(timer)
  }, [])
  const { kCompanyDisplayName, kAppVersion, pictures } = startInfo()
  return (
    <wq.View>
      <main data-view="Welcome" className="welcome">
        <img className="welcome-logo" src={pictures.default_logo} alt="" />
        <h1>{`${res.text.欢迎使用()}${kCompanyDisplayName}${res.text.驱动()}`}</h1>
        <output>
          {seen !== 0 && `id: ${seen} `}
          {res.text.搜寻设备中()}
          <span className="searching">...</span>
        </output>
        <wq.Text x={0} y={690} h={20} type="启动页搜索" text={`v:${kAppVersion}`} />
        {hasService('upgrade') && (
          <wq.Button
            x={1000}
            y={675}
            w={190}
            h={34}
            mode="BorderBackground"
            text={res.text.软件更新()}
            clickHandle={openAppUpgrade}
          />
        )}
        <WindowButtons />
      </main>
    </wq.View>
  )
}
