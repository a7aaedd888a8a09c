import { observer } from 'mobx-react-lite'
import { useEffect, useState } from 'react'
import { type MacroEvent, MouseKey } from '../../../../contract/profile.ts'
import { res } from '../../../res/index.ts'
import { useStore } from '../../../store/store.ts'
import { wq } from '../../../wq/index.ts'
import type { AddedKind } from '../../../wq/macroMenus.tsx'
import { OutsideAlerter } from '../../../wq/outsideAlerter.tsx'

const added: Record<AddedKind, MacroEvent> = {
  keyboard: { type: 'keyboard', action: 'down', value: 0 },
  delay: { type: 'delay', value: 1 },
  mouse_move: { type: 'mouse_move', dx: 1, dy: 1 },
}

/** The event of a captured key or mouse button. */
const pressOf = (value: number, action: MacroEvent['action']): MacroEvent => ({
  type: value <= MouseKey.Key_2 ? 'mouse_button' : 'keyboard',
  value,
  action,
})

/** The events of the macro being edited, one tile each. */
export const MacroList = observer(() => {
  const { isKeyStore, macroStore } = useStore()
  const { currentRecMacroArr: events, currentSingleValue, isFull, recodingState } = macroStore
  /** The tile whose menu is open. */
  const [selected, setSelected] = useState<number>()
  /** The tile that was just inserted. */
  const [pending, setPending] = useState<number>()
  const recording = recodingState === 'recording'

  const release = () => {
    setSelected(undefined)
    setPending(undefined)
  }

  const insert = (kind: AddedKind, position: number) => {
    if (isFull) return
    macroStore.addEvent(added[kind], position)
    setPending(position)
    setSelected(undefined)
  }

  const edit = (position: number, event: MacroEvent) => {
    if (event.type === 'keyboard' || event.type === 'mouse_button') {
      macroStore.startSingleHook()
      return
    }
    macroStore.changeEvent(position, event)
    release()
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: only a newly captured key counts
  useEffect(() => {
    if (!currentSingleValue || recodingState !== 'singleRecording') return
    if (pending !== undefined) {
      macroStore.changeEvent(pending, pressOf(currentSingleValue, 'down'))
      macroStore.addEvent(added.delay, pending + 1)
      macroStore.addEvent(pressOf(currentSingleValue, 'up'), pending + 2)
    } else if (selected !== undefined) {
      macroStore.changeEvent(selected, pressOf(currentSingleValue, events[selected]?.action ?? 'down'))
    }
    macroStore.stoptHook()
    macroStore.cleanSingleValue()
    release()
  }, [currentSingleValue])

  useEffect(() => {
    if (isFull && recording) macroStore.stoptHook()
  }, [isFull, recording, macroStore])

  return (
    <>
      <OutsideAlerter
        style={{ display: 'contents' }}
        clickOutsideHandle={() => !isKeyStore.macroAddTouchKey && isKeyStore.setMacroAddClickKey(false)}
      >
        <wq.AddMacroContextMenu
          x={12}
          y={56}
          w="auto"
          h={28}
          zIndex={2}
          mode="Head"
          isOpen={isKeyStore.macroAddClickKey && recodingState === 'stop'}
          isDisabled={recording || isFull}
          changeSub={() => isKeyStore.setMacroAddClickKey(!isKeyStore.macroAddClickKey)}
          addHandle={(kind) => {
            insert(kind, events.length)
            isKeyStore.setMacroAddClickKey(false)
          }}
          mouseEnter={() => isKeyStore.setMacroAddTouchKey(true)}
          mouseLeave={() => isKeyStore.setMacroAddTouchKey(false)}
        />
      </OutsideAlerter>
      <wq.View x={12} y={96} w={542} h={346}>
        {events.length === 0 && recodingState === 'stop' && <p className="empty">{res.text.点击开始录制并按键()}</p>}
        <OutsideAlerter clickOutsideHandle={() => setSelected(undefined)}>
          <wq.NormalList
            isScrollToBottom={recording || pending === events.length - 1}
            clickHandle={() => setSelected(undefined)}
            items={[
              <div key="events" className="macro-events">
                {events.map((item, position) => (
                  <wq.MacroButton
                    // biome-ignore lint/suspicious/noArrayIndexKey: an event is known by its position
                    key={position}
                    relative
                    w={42}
                    h={42}
                    item={item}
                    isContextVisible={position === selected}
                    isAddState={position === pending}
                    clickHandle={() =>
                      recodingState === 'stop' && setSelected(position === selected ? undefined : position)
                    }
                    addHandle={(kind) => insert(kind, position + 1)}
                    editHandle={(event) => edit(position, event)}
                    deleteHandle={() => {
                      macroStore.delEvent(position)
                      setSelected(undefined)
                    }}
                  />
                ))}
              </div>,
            ]}
          />
        </OutsideAlerter>
      </wq.View>
    </>
  )
})
