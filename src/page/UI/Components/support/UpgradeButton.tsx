import { wq } from '../../../wq/index.ts'

interface UpgradeButtonProps {
  text: string
  /** Marks that something newer is known. */
  isMarked: boolean
  clickHandle: () => void
}

export const UpgradeButton = ({ text, isMarked, clickHandle }: UpgradeButtonProps) => (
  <wq.View relative w={200} h={34}>
    <wq.Button w={200} h={34} mode="BorderBackground" text={text} clickHandle={clickHandle} />
    {isMarked && <wq.RedDot x={188} y={4} w={8} h={8} />}
  </wq.View>
)
