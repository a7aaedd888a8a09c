import { deviceTypeOf, isIn } from '../../../catalogue/supportDev.ts'
import { type DeviceTypeRecord, SONIX_VID } from '../../../contract/device.ts'
import { DBService } from '../../sdk/DBService/index.ts'
import { devlistList } from '../../sdk/DriverIO/usb/DetectSupportDevice.ts'
import { BaseStore } from '../baseStore.ts'
import { storeRegistry } from '../registry.ts'

/** The stored id of the model whose upgrade was begun: it helps to find it again when the upgrade breaks off. */
const UPGRADED_MODEL = 'devid'

interface ModelGroup {
  displayName: string
  dev: DeviceTypeRecord[]
}

export const isInBootLoader = ({ displayName }: DeviceTypeRecord): boolean => displayName === 'help'

/** Whether a model can be what waits in this boot loader, which may bear the name of an earlier guess. */
function suits(bootLoader: DeviceTypeRecord, { id }: DeviceTypeRecord): boolean {
  const isSonix = isIn('supportSONIXDev', id)
  return bootLoader.vid === SONIX_VID ? isSonix : !isSonix && id > 0 && deviceTypeOf(id) !== undefined
}

/** The models among which the user finds a device that lost its firmware. */
export class HelpStore extends BaseStore {
  finalList: ModelGroup[] = []

  constructor() {
    super()
    this.observeFields()
    DBService.deviceListChangeSubject.subscribe(this.forgetWholeModel)
  }

  /** A model that the user only guessed must not narrow the next choice. */
  rememberModel = (model: DeviceTypeRecord): void => {
    if (!isInBootLoader(model)) localStorage.setItem(UPGRADED_MODEL, String(model.id))
  }

  /** Once that model is connected with its firmware, it must not be the only choice for another keyboard. */
  forgetWholeModel = (): void => {
    const id = localStorage.getItem(UPGRADED_MODEL)
    if (devlistList.some(({ dev }) => dev && String(dev.id) === id)) localStorage.removeItem(UPGRADED_MODEL)
  }

  getCurrentCompanyDevList = async (): Promise<void> => {
    const bootLoader = storeRegistry.deviceStore.currentDev?.deviceType
    const company = (await this.doAsync(DBService.getCurrentCompanyDevList)) ?? []
    const models = bootLoader && isInBootLoader(bootLoader) ? company.filter((row) => suits(bootLoader, row)) : []

    // The model whose upgrade broke off, if it can be this one.
    const upgraded = models.filter(({ id }) => id === Number(localStorage.getItem(UPGRADED_MODEL)))
    const groups = new Map<string, DeviceTypeRecord[]>()
    for (const model of upgraded.length ? upgraded : models) {
      groups.set(model.displayName, [...(groups.get(model.displayName) ?? []), model])
    }
    const list = Array.from(groups, ([displayName, dev]) => ({ displayName, dev }))
    // Models that exist in several forms come first.
    const several = list.filter(({ dev }) => dev.length > 1).toSorted((a, b) => a.dev.length - b.dev.length)
    this.finalList = [...several, ...list.filter(({ dev }) => dev.length === 1)]
  }

  /** Lets the device pass for a model until it has firmware again. */
  chooseModel = ({ id, name }: DeviceTypeRecord): void => {
    const { currentDev } = storeRegistry.deviceStore
    if (currentDev) currentDev.deviceType = { ...currentDev.deviceType, id, name }
  }
}
