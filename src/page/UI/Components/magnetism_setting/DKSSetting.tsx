/*
 * Draws the panel for a key with up to four functions, as one row of travel marks above either the
 * slot boxes or a slider for the movable point. What it shows comes from the edit in its props,
 * and each change goes back as a partial edit through change, so nothing is written to the
 * keyboard from here. The marks for the upper points and the close cross all flip one flag, which
 * decides whether boxes or slider fill the lower part.
 */
import type { StateSet } from '../../../res/img.ts'
import { res } from '../../../res/index.ts'
import { wq } from '../../../wq/index.ts'
import { CloseCross } from '../../utils/CloseCross.tsx'
import { HorizontalSlider } from '../../utils/HorizontalSlider.tsx'
import { useDraft } from '../../utils/useDraft.ts'
import { DKSBox } from './DKSBox.tsx'
import { bindingName, type PanelProps } from './panel.ts'

/** Where the key is at the bottom; only the upper two points can be moved. */
const BOTTOM = '3.5mm'

/**
 * Without edit the title is plain text instead of a button, which is how the two bottom points are
 * kept from being changed.
 */
const DKSMark = ({ title, src, edit }: { title: string; src: StateSet; edit?: () => void }) => (
  <div className="dks-mark">
    {edit ? (
      <button type="button" title={res.text.设置按键起点和完全松开按键的触发点()} onClick={edit}>
        {title}
      </button>
    ) : (
      title
    )}
    <img src={src.active} alt="" width={26} height={26} />
  </div>
)

/** Up to four functions, each between points of the key's travel. */
export function DKSSetting({ selected, edit, current, bind, change }: PanelProps) {
  const [editsTravel, setEditsTravel] = useDraft<boolean>(selected)
  // The edit holds whole tenths of a millimetre: 9 is shown as 0.9mm, and the slider's 1.2 goes
  // back as 12, rounded so that no fraction is stored.
  const travel = edit.dynamicTravel / 10
  const editTravel = () => setEditsTravel(!editsTravel)
  const { arrow_down_top, arrow_down_bottom, arrow_up_bottom, arrow_up_top } = res.img
  const help = [
    res.text.单个按键实现4种功能您可以根据4种不同的按压程度绑定1至4种功能点击按键根据不同触发行程设置您想要的按键即可绑定动态键程键(),
    `1. ${res.text.点击图案实现单次触发()}`,
    `2. ${res.text.拖动蓝点持续到下个图案实现按键持续触发至下一行程松开()}`,
    `3. ${res.text.拖动蓝点跨过数个图案实现按键持续触发如果您要重复某个动作只需回到原本键程位置即可继续不需要完成整个键程设置()}`,
  ].join('\n')

  // Slot n pairs triggerModes[n] with functions[n], so both lists must keep the same order.
  // Changing a byte uses with(), which copies the list and leaves the stored one intact for the
  // comparison in DynamicSetting.
  return (
    <div className="dks">
      <div className="dks-row">
        <wq.View relative w={150} h={30}>
          <wq.HelpBox w={21} h={21} title={help} titleX={210} titleW={330} />
          {!selected && <p className="dks-hint">{res.text.未选择按键()}</p>}
        </wq.View>
        <div className="dks-heads">
          <DKSMark title={`${travel}mm`} src={arrow_down_top} edit={editTravel} />
          <DKSMark title={BOTTOM} src={arrow_down_bottom} />
          <DKSMark title={BOTTOM} src={arrow_up_bottom} />
          <DKSMark title={`${travel}mm`} src={arrow_up_top} edit={editTravel} />
        </div>
      </div>
      {editsTravel ? (
        <div className="dks-travel">
          <CloseCross x={416} y={8} close={editTravel} />
          <img src={res.img.shaft} alt="" width={62} height={80} />
          <p>{res.text.设置按键起点和完全松开按键的触发点()}</p>
          <HorizontalSlider
            label={res.text.动态键程()}
            min={0.5}
            max={2.5}
            step={0.1}
            value={travel}
            sliderW={200}
            isDisabled={!selected}
            minTip="0.5mm"
            maxTip="2.5mm"
            showValue={(shown) => `${shown}mm`}
            setValue={(to) => change({ dynamicTravel: Math.round(to * 10) })}
          />
        </div>
      ) : (
        edit.triggerModes.map((byte, slot) => (
          <DKSBox
            // biome-ignore lint/suspicious/noArrayIndexKey: a slot is known by its number
            key={slot}
            name={selected ? bindingName(edit.functions[slot], selected) : '–'}
            value={byte}
            setValue={(value) => change({ triggerModes: edit.triggerModes.with(slot, value) })}
            configBoxHighLight={slot === current}
            configBoxClickHandle={() => bind(slot)}
            disabled={!selected}
          />
        ))
      )}
    </div>
  )
}
