import { observable } from 'mobx'

const initial = {
  /** The account dialog. */
  userOpen: false,
  /** The firmware upgrade. */
  devUpgradeOpen: false,
  /** The upgrade of the application and the device service. */
  appUpgrdeOpen: false,
}

type Flags = typeof initial
type Setters = { readonly [K in keyof Flags]: (value: Flags[K]) => void }

const state: Flags = observable(initial)

const setState = Object.fromEntries(
  (Object.keys(initial) as (keyof Flags)[]).map((key) => [
    key,
    (value: boolean) => {
      state[key] = value
    },
  ]),
) as unknown as Setters

/** Which panels and dialogs over the pages are open. */
export const store: { readonly state: Readonly<Flags>; readonly setState: Setters } = { state, setState }
