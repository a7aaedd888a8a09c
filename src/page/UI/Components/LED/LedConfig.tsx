import { observer } from 'mobx-react-lite'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import { ImageAction } from './ImageAction.tsx'
import { ImageUpLoad } from './ImageUpLoad.tsx'

/** The tools beside the drawing board. */
export const LedConfig = observer(({ width }: { width: number }) => {
  const { drawStore } = useStore()
  const { selectPage } = drawStore
  return (
    <aside className="screen-tools" style={{ width }}>
      <div>
        {([res.text.画板帧, res.text.上传文件] as const).map((title, page) => (
          <wq.Button
            key={title()}
            relative
            w="auto"
            h={30}
            mode="按键设置"
            text={title()}
            textW="auto"
            isHighlight={page === selectPage}
            clickHandle={() => drawStore.setSelectPage(page)}
          />
        ))}
      </div>
      <div className="scroll-y">{selectPage === 0 ? <ImageAction /> : <ImageUpLoad />}</div>
    </aside>
  )
})
