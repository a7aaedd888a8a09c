import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { effectOf, type LightProps } from './effects.ts'
import { Field } from './Field.tsx'

interface LightLevelProps extends LightProps {
  field: 'speed' | 'value'
  isDisabled?: boolean
}

/** The speed or the brightness of an effect; disabled where the effect has none. */
export const LightLevel = ({ field, light, menu, setLight, isDisabled }: LightLevelProps) => {
  const item = effectOf(menu, light)
  const { 速度, 慢, 快, 亮度, 暗, 明 } = res.text
  const [label, left, right, min, max] =
    field === 'speed'
      ? [速度(), 慢(), 快(), item?.minSpeed, item?.maxSpeed ?? 4]
      : [亮度(), 暗(), 明(), item?.minValue, item?.maxValue ?? 5]
  return (
    <Field label={label} kind="range">
      <wq.LightRange
        relative
        w="auto"
        h={28}
        label={label}
        min={min ?? 0}
        max={max}
        value={(min !== undefined && light?.[field]) || 0}
        leftDescription={left}
        rightDescription={right}
        isDisabled={isDisabled || min === undefined || light?.[field] === undefined}
        setValue={(value) => light && setLight({ ...light, [field]: value })}
      />
    </Field>
  )
}
