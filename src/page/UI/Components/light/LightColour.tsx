import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { PopColorPicker } from './ColorPicker.tsx'
import { effectOf, type LightProps } from './effects.ts'
import { Field } from './Field.tsx'

/** The colour of an effect that has one. A chosen colour ends the cycling through all of them. */
export const LightColour = ({ light, menu, setLight }: LightProps) =>
  menu.isRgb &&
  effectOf(menu, light)?.rgb &&
  light?.rgb !== undefined && (
    <Field label={res.text.当前使用颜色()}>
      <PopColorPicker
        label={res.text.当前使用颜色()}
        color={light.rgb}
        setColor={(rgb) => setLight({ ...light, rgb, dazzle: false })}
      />
    </Field>
  )

/** Lets an effect cycle through all colours. */
export const Dazzle = ({ light, menu, setLight }: LightProps) =>
  menu.isRgb &&
  effectOf(menu, light)?.dazzle &&
  light && (
    <wq.DazzleColorCheckBox
      relative
      w={140}
      h={20}
      text={res.text.炫彩()}
      checkState={light.dazzle ?? false}
      clickHandle={() => setLight({ ...light, dazzle: !light.dazzle })}
    />
  )
