import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { PopColorPicker } from '../light/ColorPicker.tsx'
import { DpiSlider } from './DpiSlider.tsx'

interface CPIBoxProps {
  /** The level's number, from 0. */
  index: number
  min: number
  max: number
  /** 0 while the level is off. */
  value: number
  /** 0xRRGGBB. */
  color: number
  setValue: (value: number) => unknown
  setColor: (color: number) => void
  /** Moves the level to the front. */
  clickHandle: () => void
}

/** One DPI level of a mouse. */
export const CPIBox = ({ index, min, max, value, color, setValue, setColor, clickHandle }: CPIBoxProps) => {
  const name = `DPI ${index + 1}`
  return (
    <wq.FlexViewOver className="mouse-row" alignItems="center">
      <wq.CheckBox
        relative
        w={64}
        h={16}
        text={String(index + 1)}
        checkState={value !== 0}
        clickHandle={() => setValue(value ? 0 : min + (max - min) / 2)}
      />
      <DpiSlider {...{ value, min, max }} label={name} setValueFinish={setValue} />
      <span className="dpi-value">{value ? Math.round(value) : ''}</span>
      <PopColorPicker
        label={`${res.text.选择颜色()} ${name}`}
        color={color}
        setColor={setColor}
        direction={index > 3 ? 'up' : 'down'}
      />
      <wq.ImgButton
        relative
        w={16}
        h={16}
        img={{ path: res.img.set_top }}
        label={`${res.text.移到最前()} ${name}`}
        clickHandle={clickHandle}
      />
    </wq.FlexViewOver>
  )
}
