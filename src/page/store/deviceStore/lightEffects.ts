import type { Effect } from '../../../catalogue/lightLayout/menu.ts'
import type { LightSetting } from '../../../contract/profile.ts'
import { res } from '../../res/index.ts'
import type { MessageKey } from '../../res/string/texts/zh-CN.ts'

export const isMusic = (light?: LightSetting): boolean => !!light?.type.includes('LightMusicFollow')
export const isScreen = (light?: LightSetting): boolean => light?.type === 'LightScreenColor'
export const isPicture = (light?: LightSetting): boolean => light?.type === 'LightUserPicture'
/** Effects whose colours come from the computer. */
export const isStreamed = (light?: LightSetting): boolean => isMusic(light) || isScreen(light)
/** Effects that lights and screen of a device share, since one stream feeds them. */
export const isShared = (light?: LightSetting): boolean =>
  isScreen(light) || light?.type === 'LightMusicFollow2' || light?.type === 'LightMusicFollow3'

/** The light of a new profile, and of a keyboard whose effect can't run. */
export const PLAIN_LIGHT: LightSetting = { type: 'LightAlwaysOn', value: 1, rgb: 0xff456e, dazzle: true }

const EFFECTS = {
  LightOff: '关闭',
  LightAlwaysOn: '常亮',
  LightBreath: '呼吸',
  LightWave: '光波',
  LightRipple: '涟漪',
  LightRaindrop: '雨滴',
  LightSnake: '蛇形',
  LightPressAction: '跟随',
  LightConverage: '聚合',
  LightNeon: '霓虹',
  LightUserPicture: '自定义',
  LightSingleRipple: '激光',
  LightSineWave: '正玄波',
  LightRoundRipple: '烟花',
  LightMusicFollow: '音乐律动',
  LightMusicFollow2: '音乐律动2',
  LightMusicFollow3: '音乐律动',
  LightKaleidoscope: '万花筒',
  LightLineWave: '线性波浪',
  LightObliqueWave: '斜波',
  LightGreedySnake: '贪吃蛇',
  LightStarry: '星空',
  LightWaterFall: '瀑布',
  LightRingWaterFall: '环形瀑布',
  LightLaser: '激光2',
  LightCircleWave: '圆波',
  LightDazzing: '炫目',
  LightScreenColor: '光影',
  LightRainDown: '落雨',
  LightMeteor: '流星',
  LightPressActionOff: '单点灭',
  LightTrain: '火车',
  LightFireWorks: '焰火',
  LightUserColor: '灯效编辑',
  LedClock: '调整屏幕时间',
  LedCpu: '系统信息',
  WRITEWORD: '写字',
  USER: '屏幕自定义',
} as const satisfies Record<Effect, MessageKey>

/** The names that brands with a formal menu use. */
const FORMAL_EFFECTS = {
  ...EFFECTS,
  LightBreath: '动态呼吸',
  LightWave: '随波逐流',
  LightRipple: '碧波荡漾',
  LightRaindrop: '繁星点点',
  LightSnake: '川流不息',
  LightPressAction: '如影随形',
  LightConverage: '重峦叠嶂',
  LightNeon: '光谱循环',
  LightSineWave: '正弦波',
  LightKaleidoscope: '彩泉涌动',
  LightLineWave: '百花争艳',
  LightLaser: '一石二鸟',
  LightCircleWave: '峰回路转',
  LightDazzing: '多彩纵横',
  LightRainDown: '漫天飞雪',
  LightPressActionOff: '踏雪无痕',
  LightTrain: undefined,
  LightFireWorks: '层出不穷',
} as const satisfies Record<string, MessageKey | undefined>

const OPTIONS = {
  right: '右',
  left: '左',
  up: '上',
  down: '下',
  upright: '垂直',
  separate: '分离',
  intersect: '横断',
  out: '外扩',
  in: '吸引',
  'anti-clockwise': '逆时针',
  clockwise: '顺时针',
  single: '单列',
  full: '外扩',
  z: 'z字型',
  return: '折返',
} as const satisfies Record<string, MessageKey>

/** Labels in the user's language; a word without one is shown as it is. */
type Labels = Readonly<Record<string, string | undefined>>

const labelsOf = (keys: Record<string, MessageKey | undefined>): Labels =>
  Object.fromEntries(Object.entries(keys).flatMap(([word, key]) => (key ? [[word, res.text[key]()]] : [])))

export const effectLabels = (isFormal: boolean, isMac: boolean): Labels =>
  labelsOf({ ...(isFormal ? FORMAL_EFFECTS : EFFECTS), ...(isMac && { LightMusicFollow2: '拾音灯' }) })

export const optionLabels = (): Labels => labelsOf(OPTIONS)
