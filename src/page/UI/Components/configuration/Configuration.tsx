import { observer } from 'mobx-react-lite'
import { useEffect, useRef } from 'react'
import type { ConfigRecord } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { newDefaultName } from '../../../store/macroStore/macroStore.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { hasService } from '../../hasService.ts'
import { Panel } from '../../utils/Panel.tsx'
import { showShared } from '../scheme/showShared.ts'
import { ConfigurationBox } from './ConfigurationBox.tsx'

const newConfigName = (configs: readonly ConfigRecord[]): string =>
  newDefaultName(
    configs.map(({ name }) => name ?? ''),
    res.text.新的配置_(),
  )

interface ConfigurationProps {
  /** Gets the profile that the sharing dialog will publish. */
  setShareConfig: (profile: ConfigRecord) => void
  close: () => void
}

/** The panel of saved profiles. */
export const Configuration = observer(({ setShareConfig, close }: ConfigurationProps) => {
  const { configStore, deviceStore } = useStore()
  const { configList } = configStore
  const rows = useRef<HTMLUListElement>(null)
  useEffect(() => {
    void configStore.getConfigListFromDB()
  }, [configStore])

  const add = async () => {
    await deviceStore.createNewConfigToCurrentAndSave(newConfigName(configList), '')
    rows.current?.lastElementChild?.scrollIntoView()
  }
  const apply = (profile: ConfigRecord) => {
    if (profile.localId === deviceStore.currentConfig.localId) return
    void deviceStore.setCurrentConfig(profile)
    close()
  }
  const share = (profile: ConfigRecord) => {
    setShareConfig(profile)
    close()
  }
  const toShared = () => {
    showShared('config')
    close()
  }
  const hasAccounts = hasService('account')
  return (
    <Panel view="Configuration" label={res.text.配置设置()} className="profile-panel" close={close}>
      <wq.Text x={24} y={18} w={300} h={24} type="配置页标题" text={res.text.配置设置()} />
      <wq.Line y={56} h={1} />
      <wq.Button
        x={24}
        y={66}
        w={hasAccounts ? 150 : 315}
        h={32}
        mode="BorderBackground"
        text={`+ ${res.text.添加()}`}
        clickHandle={add}
      />
      {hasAccounts && (
        <wq.Button x={189} y={66} w={150} h={32} mode="Border" text={res.text.热门()} clickHandle={toShared} />
      )}
      <ul ref={rows} className="profiles bare scroll-y">
        {configList.map((profile) => (
          <ConfigurationBox
            key={profile.localId}
            config={profile}
            isCurrent={profile.localId === deviceStore.currentConfig.localId}
            onDelete={() => configStore.deleteConfig(profile)}
            onShare={hasAccounts ? () => share(profile) : undefined}
            onRename={(name) => configStore.saveConfig({ ...profile, name })}
            clickHandle={() => apply(profile)}
          />
        ))}
      </ul>
    </Panel>
  )
})
