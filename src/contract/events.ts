import type { DesktopEvents } from './desktop.ts'

type Listener = (...values: Parameters<DesktopEvents[keyof DesktopEvents]>) => void
type AnyListener = (event: keyof DesktopEvents, ...values: Parameters<Listener>) => void

/** Carries the machine's events to whoever listens, on either side of the socket. */
export class EventHub {
  private readonly listeners = new Set<AnyListener>()

  readonly on = <K extends keyof DesktopEvents>(event: K, listener: DesktopEvents[K]): (() => void) =>
    this.onAny((name, ...values) => {
      if (name === event) (listener as Listener)(...values)
    })

  /** Hears every event; answers the way to stop. */
  onAny(listener: AnyListener): () => void {
    this.listeners.add(listener)
    return () => this.listeners.delete(listener)
  }

  emit<K extends keyof DesktopEvents>(event: K, ...values: Parameters<DesktopEvents[K]>): void {
    for (const listener of this.listeners) listener(event, ...values)
  }
}
