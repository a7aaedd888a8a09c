/** What the application needs of a desktop shell. */
export interface Shell {
  openWindow(options: WindowOptions): Promise<ShellWindow>
  createTray(icon: string, menu: TrayEntry[]): Tray
}

export interface WindowOptions {
  /** Where the page is; the address holds the token, so it must not show in a process list. */
  address: string
  /** The size of the page, from that of the primary display. */
  size(display: Size): Size
  onShown(): void
  /** Also when the user has minimised it by its frame. */
  onHidden(): void
  onClosed(): void
}

export interface ShellWindow {
  /** Shows, restores and focuses it. */
  show(): Promise<void>
  hide(): Promise<void>
  close(): Promise<void>
}

export interface Size {
  width: number
  height: number
}

export type TrayEntry = { label: string; onClick(): void } | 'separator'

export interface Tray {
  /** The same entries under other labels. */
  setMenu(menu: TrayEntry[]): void
  close(): Promise<void>
}
