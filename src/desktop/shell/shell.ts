/** What the application needs of a desktop shell. What a shell can't do, it leaves out. */
export interface Shell {
  openWindow(options: WindowOptions): Promise<ShellWindow>
  createTray?(icon: string, menu: TrayEntry[], onClick: () => void): Tray
}

export interface WindowOptions {
  /** Where the page is; the address holds the token, so it must not show in a process list. */
  address: string
  icon: string
  background: string
  /** The size of the page, from that of the primary display. */
  size(display: Size): Size
  onShown(): void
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

export interface TrayEntry {
  label: string
  onClick(): void
}

export interface Tray {
  setMenu(menu: TrayEntry[]): void
}
