import { compareStructural } from 'mobx'
import type { ConfigMacro } from '../../../../../contract/profile.ts'
import type { LayerMacroEntry } from '../DeviceInterface.ts'

/** A layer of the device: a profile, or an Fn layer. */
export type Layer = Pick<LayerMacroEntry, 'isFn' | 'profile'>

interface MacroPlan {
  /** The macro entries of the device once the plan is carried out. */
  entries: LayerMacroEntry[]
  /** The slot of each macro, in the order of the macros. */
  slots: number[]
  /** The macros whose slots have to be written first. */
  fresh: { macro: ConfigMacro; slot: number }[]
}

export const isOn = (layer: Layer, entry: LayerMacroEntry): boolean =>
  entry.isFn === layer.isFn && entry.profile === layer.profile

/** The same macro on the same key, whatever its slot. */
export const isSameMacro = (a: ConfigMacro, b: ConfigMacro): boolean =>
  a.original === b.original &&
  a.index === b.index &&
  a.macroType === b.macroType &&
  a.repeatCount === b.repeatCount &&
  compareStructural(a.macro, b.macro)

/**
 * Gives each macro of a layer its slot among those that all layers share. A macro that the layer holds already keeps its
 * slot and is not written again; a new one takes the lowest free slot. Nothing when the slots don't suffice.
 */
export function planMacros(
  kept: LayerMacroEntry[],
  layer: Layer,
  macros: ConfigMacro[],
  slotCount: number,
): MacroPlan | undefined {
  const entries = kept.map((entry) => {
    const first = isOn(layer, entry) && kept.find((other) => isSameMacro(other.macro, entry.macro))
    return first ? { ...entry, macro: { ...entry.macro, macroIndex: first.macro.macroIndex } } : entry
  })
  const used = new Set(entries.map((entry) => entry.macro.macroIndex))
  const fresh: MacroPlan['fresh'] = []
  const slots: number[] = []
  for (const macro of macros) {
    let slot = entries.find((entry) => isOn(layer, entry) && isSameMacro(entry.macro, macro))?.macro.macroIndex
    if (slot === undefined) {
      slot = 0
      while (used.has(slot)) slot++
      used.add(slot)
      fresh.push({ macro, slot })
      entries.push({ ...layer, macro: { ...macro, macroIndex: slot } })
    }
    slots.push(slot)
  }
  return entries.length > slotCount || used.size > slotCount ? undefined : { entries, slots, fresh }
}
