import type { DeviceTypeRecord } from '../../contract/device.ts'
import { startInfo } from '../desktop.ts'
import type { StateSet } from '../res/img.ts'
import { res } from '../res/index.ts'
import { KeyboardHome } from './Components/home/KeyboardHome.tsx'
import { MouseHome } from './Components/home/MouseHome.tsx'
import { hasService } from './hasService.ts'
import type { PageProps, PageTitle } from './pageProps.ts'
import { onDemand, type View } from './utils/OnDemand.tsx'

// The first page of each kind of device comes with the screen, the others when they are opened.
const UserCenter = onDemand(() => import('./Components/center/UserCenter.tsx'), 'UserCenter')
const Sensor = onDemand(() => import('./Components/home/Sensor.tsx'), 'Sensor')
const LightImgSchemes = onDemand(() => import('./Components/img_share/LightImgSchemes.tsx'), 'LightImgSchemes')
const PNGSchemes = onDemand(() => import('./Components/img_share/PNGSchemes.tsx'), 'PNGSchemes')
const KeyboardLed = onDemand(() => import('./Components/LED/KeyboardLed.tsx'), 'KeyboardLed')
const LedList = onDemand(() => import('./Components/LED/LedList.tsx'), 'LedList')
const KeyboardSleep = onDemand(() => import('./Components/light/KeyboardSleep.tsx'), 'KeyboardSleep')
const LEDRGBLight = onDemand(() => import('./Components/light/LEDRGBLight.tsx'), 'LEDRGBLight')
const RGBLight = onDemand(() => import('./Components/light/RGBLight.tsx'), 'RGBLight')
const UserLightList = onDemand(() => import('./Components/light/UserLightList.tsx'), 'UserLightList')
const WheelLight = onDemand(() => import('./Components/light/WheelLight.tsx'), 'WheelLight')
const MacroFile = onDemand(() => import('./Components/macro/MacroFile.tsx'), 'MacroFile')
const MagnetismSetting = onDemand(
  () => import('./Components/magnetism_setting/MagnetismSetting.tsx'),
  'MagnetismSetting',
)
const ConfigScheme = onDemand(() => import('./Components/scheme/SharedList.tsx'), 'ConfigScheme')
const MacroScheme = onDemand(() => import('./Components/scheme/SharedList.tsx'), 'MacroScheme')
const Shop = onDemand(() => import('./Components/shop/Shop.tsx'), 'Shop')
const Support = onDemand(() => import('./Components/support/Support.tsx'), 'Support')

interface SubPage {
  /** Gives the name of its tab; absent where the page has no tabs of its own. */
  title?: () => string
  view: View<PageProps>
}

export interface PageEntry {
  title: PageTitle
  src: StateSet
  subPages: SubPage[]
  /** A rule under the row of tabs. */
  lineExist?: boolean
}

export const pageName = ({ title }: PageEntry): string => (title === 'shop' ? title : res.text[title]())

const homes: Record<DeviceTypeRecord['type'], SubPage[]> = {
  mouse: [
    { title: () => 'CPI', view: MouseHome },
    { title: () => 'SENSOR', view: Sensor },
  ],
  keyboard: [{ view: KeyboardHome }],
}

/** Whether the user can draw light animations for the device. */
const hasAnimations = (device: DeviceTypeRecord | undefined): boolean =>
  device?.layout?.light.types.some(({ type }) => type === 'LightUserColor') ?? false

function lightPages(device: DeviceTypeRecord | undefined): SubPage[] {
  const pages: [unknown, () => string, View<PageProps>][] =
    device?.type === 'mouse'
      ? [[device.layout, res.text.灯光, WheelLight]]
      : [
          [device?.layout, res.text.灯光, RGBLight],
          [device?.logoLayout, res.text.灯带, LEDRGBLight],
          [device?.otherSetting?.sleep_24 ?? device?.otherSetting?.sleep_bt, res.text.睡眠设置, KeyboardSleep],
          [hasAnimations(device), res.text.我的灯效作品, UserLightList],
        ]
  return pages.filter(([exists]) => exists).map(([, title, view]) => ({ title, view }))
}

/** The pages that the device and the build's services have, in the order of their tabs. */
export function pageTable(device: DeviceTypeRecord | undefined): PageEntry[] {
  const account = hasService('account')
  const pictures = hasService('pictures')
  const { topbar_home, topbar_light, topbar_edit, topbar_paint, topbar_programme, topbar_instagram } = res.img
  const { leftbar_home, leftbar_magnetism, leftbar_programme, topbar_personal, topbar_support } = res.img
  const hasScreen = device?.otherSetting?.LED !== undefined
  const lights = lightPages(device)
  const { 宏文件, 画板模式, 我的作品, 配置文件, 分享图片, 灯效编辑分享 } = res.text

  const pages: [unknown, PageEntry][] = [
    [true, { title: '主要设置', src: topbar_home, subPages: homes[device?.type ?? 'keyboard'] }],
    [
      device?.otherSetting?.magnetism,
      { title: '磁轴设置', src: leftbar_magnetism, subPages: [{ view: MagnetismSetting }] },
    ],
    [lights.length > 0, { title: '灯光设置', src: topbar_light, subPages: lights, lineExist: true }],
    [true, { title: '宏编辑', src: topbar_edit, subPages: [{ title: 宏文件, view: MacroFile }], lineExist: true }],
    [
      hasScreen,
      {
        title: '画板模式',
        src: topbar_paint,
        subPages: [
          { title: 画板模式, view: KeyboardLed },
          { title: 我的作品, view: LedList },
        ],
        lineExist: true,
      },
    ],
    [
      account,
      {
        title: '方案共享',
        src: topbar_programme,
        subPages: [
          { title: 配置文件, view: ConfigScheme },
          { title: 宏文件, view: MacroScheme },
        ],
        lineExist: true,
      },
    ],
    [
      hasScreen && pictures,
      { title: '分享图片', src: topbar_instagram, subPages: [{ title: 分享图片, view: PNGSchemes }] },
    ],
    [
      hasAnimations(device) && pictures,
      {
        title: '灯效编辑分享',
        src: leftbar_programme,
        subPages: [{ title: 灯效编辑分享, view: LightImgSchemes }],
        lineExist: true,
      },
    ],
    [account, { title: '个人中心', src: topbar_personal, subPages: [{ view: UserCenter }] }],
    [true, { title: '支持', src: topbar_support, subPages: [{ view: Support }] }],
    [startInfo().ShopKey, { title: 'shop', src: leftbar_home, subPages: [{ view: Shop }] }],
  ]
  return pages.filter(([exists]) => exists).map(([, page]) => page)
}
