/*
 * Offers the four travel modes as buttons and a further button that starts or stops the live
 * travel test. Both the highlighted mode and the test's state are read from the device store, and
 * clicks go straight to it without a draft or a confirmation.
 */
import { observer } from 'mobx-react-lite'
import { useEffect } from 'react'
import type { KeyMagnetismMode } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'

/**
 * Each row holds the mode's word, the name of its picture in res.img and the name of its text in
 * res.text. The literal types are kept for those lookups, while satisfies checks the words against
 * the contract.
 */
const modes = [
  ['comfort', 'm_comfort', '舒适模式'],
  ['sensitive', 'm_sensitive', '灵敏模式'],
  ['gaming', 'm_gaming', '游戏模式'],
  ['custom', 'm_custom', '自定义模式'],
] as const satisfies [KeyMagnetismMode['mode'], string, string][]

/** The keyboard's ready modes for the travel of its keys, and the test that shows a key's travel. */
export const StrokeSetting = observer(() => {
  const { deviceStore } = useStore()
  const { currentDev, keyMagnetismMode, keyMagnetismReport } = deviceStore
  const mode = keyMagnetismMode?.mode

  // The store itself ends the test of a keyboard that gives way to another device.
  useEffect(
    () => () => {
      // currentDev is the device of the render that set up this effect. Leaving the page ends the
      // test; after a change of device the two differ and nothing is sent to the new one.
      if (deviceStore.currentDev === currentDev) void deviceStore.setKeyMagnetismReport(false)
    },
    [deviceStore, currentDev],
  )

  return (
    <div className="stroke-modes">
      <h2>{res.text.当前所在模式()}</h2>
      {modes.map(([word, picture, text]) => (
        <wq.Button
          key={word}
          relative
          w={180}
          h={30}
          mode={word === mode ? 'KeyTip' : 'StrokeSetting'}
          img={{ src: res.img[picture], size: { w: 20, h: 20 } }}
          text={res.text[text]()}
          isHighlight={word === mode}
          clickHandle={() =>
            deviceStore.setKeyMagnetismMode({
              mode: word,
              keyboardDisable: keyMagnetismMode?.keyboardDisable ?? false,
            })
          }
        />
      ))}
      <div className="stroke-test">
        <wq.Button
          relative
          w={180}
          h={30}
          mode="KeyTip"
          text={keyMagnetismReport ? res.text.停止模拟测试() : res.text.开始模拟测试()}
          clickHandle={() => deviceStore.setKeyMagnetismReport(!keyMagnetismReport)}
        />
        <wq.HelpBox
          relative
          w={21}
          h={21}
          title={res.text.开启模拟测试后键盘无法使用需停止模拟测试才可使用键盘()}
          titleX={150}
          titleW={240}
        />
      </div>
    </div>
  )
})
