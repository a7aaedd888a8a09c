import type { ComponentPropsWithoutRef, CSSProperties } from 'react'
import { type BoxProps, withoutBox } from './box.tsx'
import './text.css'

type Size = 'tiny' | 'small' | 'base' | 'large' | 'title' | 'hero'
type Colour = 'quiet' | 'text' | 'bright' | 'accent' | 'danger'
type Align = 'left' | 'center' | 'right'

const preset = (size: Size, colour: Colour | undefined, textAlign: Align, fontWeight?: number): CSSProperties => ({
  fontSize: `var(--type-${size})`,
  color: colour && `var(--${colour})`,
  textAlign,
  fontWeight,
})

const inherited = undefined
const medium = 500
const bold = 600

/** The looks of a text. A text without a colour of its own takes that of its surroundings, as button labels do. */
const textTypes = {
  子侧边栏: preset('large', inherited, 'left', bold),
  SubTitle: preset('base', 'bright', 'left'),
  描述: preset('base', 'quiet', 'left'),
  default: preset('base', inherited, 'left'),
  启动页主标题: preset('hero', 'bright', 'center'),
  启动页搜索: preset('base', 'quiet', 'center'),
  个人中心标题: preset('large', 'bright', 'center'),
  配置页标题: preset('large', 'bright', 'left', bold),
  配置页名称: preset('base', 'bright', 'left', medium),
  灯光页描述: preset('small', 'quiet', 'left'),
  灯光页数值: preset('tiny', 'quiet', 'center'),
  弹框标题: preset('title', 'bright', 'center', bold),
  方案共享页表内容: preset('small', inherited, 'left'),
  树形文字: preset('base', 'text', 'left'),
  按钮_常规: preset('base', inherited, 'center'),
  按钮_子页面: preset('base', inherited, 'center'),
  按钮_宏菜单: preset('small', 'bright', 'center'),
  按钮_宏菜单_Head: preset('base', inherited, 'center'),
  组合键: preset('base', 'bright', 'center'),
  单选框: preset('small', 'bright', 'left'),
  已修改的按键值: preset('base', 'accent', 'left'),
  鼠标按键: preset('small', 'bright', 'center'),
  升级提示: preset('large', 'bright', 'center'),
  升级警告: preset('title', 'danger', 'center'),
  按钮_logout: preset('base', inherited, 'center'),
} satisfies Record<string, CSSProperties>

export type TextType = keyof typeof textTypes

export interface TextProps extends Omit<ComponentPropsWithoutRef<'span'>, keyof BoxProps> {
  text?: string
  type?: TextType | ''
  isDisabled?: boolean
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
export const TextEll = (props: TextProps) => <Text title={props.text} {...props} classname="one-line" />

/** The name of what a screen is about, in fading letters. */
export const Text_h1 = ({ text }: Pick<TextProps, 'text'>) => <h1 className="text heading">{text}</h1>

/** The label of a check box. */
export const TextCheckBox = (props: TextProps) => <Text {...props} style={{ color: 'var(--bright)' }} />
