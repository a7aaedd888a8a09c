import { type FC, type ReactNode, useEffect, useState } from 'react'
import { Contained } from './Contained.tsx'

/** A view, or the way to one whose code is loaded when it is first opened. */
export type View<P = object> = FC<P> | { load: () => Promise<FC<P>>; loaded?: FC<P> }

export const onDemand = <Name extends string, P>(
  file: () => Promise<Record<NoInfer<Name>, FC<P>>>,
  name: Name,
): View<P> => ({ load: async () => (await file())[name] })

interface OnDemandProps<P> {
  view: View<P>
  props: P
  /** Where the view is a dialog: closes it. */
  close?: () => void
}

/** The view before stays until the next is there. `Suspense` would show a gap, or wait while a busy view redraws. */
function Loaded<P extends object>({ view, props }: OnDemandProps<P>): ReactNode {
  const Ready = 'load' in view ? view.loaded : view
  const [last, setLast] = useState({ Shown: Ready })
  if (Ready && Ready !== last.Shown) setLast({ Shown: Ready })

  useEffect(() => {
    if (Ready || !('load' in view)) return
    let isWanted = true
    view.load().then(
      (Shown) => {
        view.loaded = Shown
        if (isWanted) setLast({ Shown })
      },
      (error) =>
        isWanted &&
        setLast(() => {
          throw error
        }),
    )
    return () => {
      isWanted = false
    }
  }, [view, Ready])

  return last.Shown && <last.Shown {...props} />
}

/** Shows a view. Whatever goes wrong with it, in loading or in drawing, shows in its place. */
export const OnDemand = <P extends object>({ view, props, close }: OnDemandProps<P>) => (
  <Contained subject={view} close={close} isMissing={() => 'load' in view && !view.loaded}>
    <Loaded view={view} props={props} />
  </Contained>
)
