import { wq } from '../../../wq/index.ts'
import { showAtOnce } from '../../utils/showAtOnce.ts'

interface ChoiceListProps<T> {
  items: readonly T[]
  labelOf: (item: T) => string
  chosen: T | undefined
  /** Nothing when the chosen item is clicked again. */
  choose: (item: T | undefined) => void
}

/** A scrolling list in which one entry at most is ticked. */
export const ChoiceList = <T extends string | number>({ items, labelOf, chosen, choose }: ChoiceListProps<T>) => (
  <ul className="choice-list scroll-y">
    {items.map((item) => (
      <li key={item} ref={item === chosen ? showAtOnce : undefined}>
        <wq.CheckBox
          relative
          text={labelOf(item)}
          checkState={item === chosen}
          clickHandle={() => choose(item === chosen ? undefined : item)}
        />
      </li>
    ))}
  </ul>
)
