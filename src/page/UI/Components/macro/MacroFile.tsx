import { wq } from '../../../wq/index.ts'
import { MacroLibrary } from './MacroLibrary.tsx'
import { MacroRecordArea } from './MacroRecordArea.tsx'

/** The page on which macros are recorded, changed and kept in folders. */
export const MacroFile = () => (
  <section data-view="MacroFile">
    <wq.View x={0} y={10} w={301} h={498} form="Border" wqStyle={{ boxSizing: 'border-box' }}>
      <MacroLibrary />
    </wq.View>
    <wq.View x={325} y={10} w={566} h={498}>
      <MacroRecordArea />
    </wq.View>
  </section>
)
