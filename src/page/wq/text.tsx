import type { ComponentPropsWithoutRef, CSSProperties } from 'react'
import { type BoxProps, withoutBox } from './box.tsx'
import './text.css'

export const shade = { dim: '#5a5a5a', mid: '#959595', light: '#c4c4c4', white: '#ffffff', accent: '#23f9e2' }

type Align = 'left' | 'center' | 'right'

const preset = (size: number, color: string | undefined, textAlign: Align, fontWeight?: number): CSSProperties => ({
  fontSize: size,
  color,
  textAlign,
  fontWeight,
})

const { mid, light, white, accent } = shade
const inherited = undefined
const medium = 500
const bold = 600

/** The looks of a text. A text without a colour of its own takes that of its surroundings, as button labels do. */
export const textTypes = {
  侧边栏: preset(16, inherited, 'left', bold),
  子侧边栏: preset(17, inherited, 'left', bold),
  SubTitle: preset(13, white, 'left'),
  描述: preset(13, mid, 'left'),
  CPI小标题: preset(13, white, 'left'),
  CPI序号: preset(12, mid, 'center'),
  default: preset(13, inherited, 'left'),
  鼠标型号: preset(20, white, 'left', bold),
  启动页主标题: preset(28, white, 'center'),
  启动页搜索: preset(14, mid, 'center'),
  个人中心标题: preset(16, white, 'center'),
  配置页标题: preset(16, white, 'left', bold),
  配置页名称: preset(14, white, 'left', medium),
  灯光页描述: preset(12, mid, 'left'),
  灯光页数值: preset(10, mid, 'center'),
  弹框标题: preset(20, white, 'center', bold),
  分享配置页设备名: preset(13, mid, 'left'),
  方案共享页表头: preset(12, inherited, 'left'),
  方案共享页表内容: preset(12, inherited, 'left'),
  树形文字: preset(13, light, 'left'),
  按钮_常规: preset(13, inherited, 'center'),
  宏_常规: preset(11, inherited, 'center'),
  按钮_子页面: preset(13, inherited, 'center'),
  按钮_宏菜单: preset(11, white, 'center'),
  按钮_宏菜单_Head: preset(13, inherited, 'center'),
  登录注册按钮: preset(14, white, 'center'),
  按钮_恢复默认设置: preset(13, inherited, 'center'),
  按钮_默认配置: preset(13, inherited, 'center'),
  user提示: preset(12, mid, 'left'),
  宏的单选复选框: preset(12, white, 'left'),
  忘记密码: preset(12, mid, 'right'),
  键盘提示: preset(12, mid, 'left'),
  组合键: preset(13, white, 'center'),
  单选框: preset(12, white, 'left'),
  提示: preset(13, '#ff5c5c', 'center', bold),
  已修改的按键值: preset(13, accent, 'left'),
  鼠标按键: preset(12, white, 'center'),
  灯光界面提示: preset(12, mid, 'center'),
  升级提示: preset(16, white, 'center'),
  升级警告: preset(20, '#ff5c5c', 'center'),
  单选框2: preset(12, '#6c6c6c', 'left'),
  SelectBox: preset(12, light, 'left', bold),
  按钮_子页面_halvent: preset(16, inherited, 'center'),
  磁轴设置: preset(13, light, 'left'),
  磁轴设置_14: preset(14, light, 'left'),
  FunTips: preset(12, mid, 'left', bold),
  TwoInOneCommon: preset(14, light, 'center'),
  TwoInOneCommon_12: preset(12, light, 'center'),
  TwoInOneCommon_12_left: preset(12, light, 'left'),
  tips_title: preset(16, white, 'center'),
  tips_common: preset(13, light, 'left', bold),
  按钮_子页面_无颜色: preset(13, inherited, 'center'),
  键程_单选框2: preset(12, light, 'left'),
  FunWord_Center: preset(13, light, 'center', bold),
  Warn_20: preset(20, '#ff5c5c', 'center', bold),
  FunWarn: preset(12, '#ff5c5c', 'left', bold),
  FunTitle: preset(16, white, 'left', bold),
  FunWord: preset(13, light, 'left', bold),
  按钮_logout: preset(13, inherited, 'center'),
} satisfies Record<string, CSSProperties>

export type TextType = keyof typeof textTypes

export interface TextProps extends Omit<ComponentPropsWithoutRef<'span'>, keyof BoxProps> {
  text?: string
  type?: TextType | ''
  isDisabled?: boolean
  /** "autoWidth" lets the text wrap. */
  classname?: string
}

/** A text on a line of its own, in one of the looks above. */
export function Text(props: TextProps) {
  const { text, type, isDisabled, classname = '', style, ...rest } = withoutBox(props)
  return (
    <span
      {...rest}
      className={`text ${classname}`}
      style={{ ...textTypes[type || 'default'], opacity: isDisabled ? 0.4 : undefined, ...style }}
    >
      {text}
    </span>
  )
}

export const TextWarn = Text

/** On one line; what does not fit is cut with an ellipsis, and shown whole under the pointer. */
export const TextEll = ({ classname = '', ...props }: TextProps) => (
  <Text title={props.text} {...props} classname={`one-line ${classname}`} />
)

const headings = {
  default: { fontSize: 13, textAlign: 'left' },
  键盘选择页主标题: { fontSize: 65, textAlign: 'center', backgroundImage: 'linear-gradient(#fff, #333)' },
} satisfies Record<string, CSSProperties>

export interface HeadingProps extends Pick<TextProps, 'text' | 'isDisabled'> {
  type?: keyof typeof headings
}

/** The letters are painted with the heading's background. */
export const Text_h1 = ({ text, type = 'default', isDisabled }: HeadingProps) => (
  <h1 className="text heading" style={{ ...headings[type], opacity: isDisabled ? 0.4 : undefined }}>
    {text}
  </h1>
)

/** The label of a check box: white unless `isBool` asks for the colour of the look. */
export const TextCheckBox = ({ isBool, ...props }: TextProps & { isBool?: boolean }) => (
  <Text {...props} style={isBool ? undefined : { color: white }} />
)

export const Texts = ({ text, type, textAlign }: Pick<TextProps, 'text' | 'type'> & { textAlign?: Align }) => (
  <Text text={text} type={type} classname="flowing" style={textAlign && { textAlign }} />
)
