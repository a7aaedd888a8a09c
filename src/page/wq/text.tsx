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
  子侧边栏: preset(17, inherited, 'left', bold),
  SubTitle: preset(13, white, 'left'),
  描述: preset(13, mid, 'left'),
  default: preset(13, inherited, 'left'),
  启动页主标题: preset(28, white, 'center'),
  启动页搜索: preset(14, mid, 'center'),
  个人中心标题: preset(16, white, 'center'),
  配置页标题: preset(16, white, 'left', bold),
  配置页名称: preset(14, white, 'left', medium),
  灯光页描述: preset(12, mid, 'left'),
  灯光页数值: preset(10, mid, 'center'),
  弹框标题: preset(20, white, 'center', bold),
  方案共享页表内容: preset(12, inherited, 'left'),
  树形文字: preset(13, light, 'left'),
  按钮_常规: preset(13, inherited, 'center'),
  按钮_子页面: preset(13, inherited, 'center'),
  按钮_宏菜单: preset(11, white, 'center'),
  按钮_宏菜单_Head: preset(13, inherited, 'center'),
  组合键: preset(13, white, 'center'),
  单选框: preset(12, white, 'left'),
  已修改的按键值: preset(13, accent, 'left'),
  鼠标按键: preset(12, white, 'center'),
  升级提示: preset(16, white, 'center'),
  升级警告: preset(20, '#ff5c5c', 'center'),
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

/** On one line; what does not fit is cut with an ellipsis, and shown whole under the pointer. */
export const TextEll = ({ classname = '', ...props }: TextProps) => (
  <Text title={props.text} {...props} classname={`one-line ${classname}`} />
)

/** The name of what a screen is about, in fading letters. */
export const Text_h1 = ({ text }: Pick<TextProps, 'text'>) => <h1 className="text heading">{text}</h1>

/** The label of a check box. */
export const TextCheckBox = (props: TextProps) => <Text {...props} style={{ color: white }} />
