import type { ComponentType } from 'react'
import type { DeviceTypeRecord } from '../../contract/device.ts'
import { startInfo } from '../desktop.ts'
import type { StateSet } from '../res/img.ts'
import { res } from '../res/index.ts'
import type { MessageKey } from '../res/string/texts/zh-CN.ts'
import { UserCenter } from './Components/center/UserCenter.tsx'
import { KeyboardHome } from './Components/home/KeyboardHome.tsx'
import { MouseHome } from './Components/home/MouseHome.tsx'
import { Sensor } from './Components/home/Sensor.tsx'
import { LightImgSchemes } from './Components/img_share/LightImgSchemes.tsx'
import { PNGSchemes } from './Components/img_share/PNGSchemes.tsx'
import { KeyboardLed } from './Components/LED/KeyboardLed.tsx'
import { LedList } from './Components/LED/LedList.tsx'
import { KeyboardSleep } from './Components/light/KeyboardSleep.tsx'
import { LEDRGBLight } from './Components/light/LEDRGBLight.tsx'
import { RGBLight } from './Components/light/RGBLight.tsx'
import { UserLightList } from './Components/light/UserLightList.tsx'
import { WheelLight } from './Components/light/WheelLight.tsx'
import { MacroFile } from './Components/macro/MacroFile.tsx'
import { MagnetismSetting } from './Components/magnetism_setting/MagnetismSetting.tsx'
import { ConfigScheme, MacroScheme } from './Components/scheme/SharedList.tsx'
import { Shop } from './Components/shop/Shop.tsx'
import { Support } from './Components/support/Support.tsx'
import { hasService } from './hasService.ts'

interface SubPage {
  /** Gives the name of its tab; absent where the page has no tabs of its own. */
  title?: () => string
  view: ComponentType
}

export interface PageEntry {
  title: MessageKey | 'shop'
  src: StateSet
  subPages: SubPage[]
  /** A rule under the row of tabs. */
  lineExist?: boolean
}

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
  const pages: [unknown, () => string, ComponentType][] =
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
  const { 宏文件, 画板模式, 我的作品, 配置文件, 灯效编辑分享 } = res.text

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
    [hasScreen && pictures, { title: '分享图片', src: topbar_instagram, subPages: [{ view: PNGSchemes }] }],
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
