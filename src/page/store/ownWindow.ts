/** What the desktop process has last said of the window. The browser itself doesn't always call a minimised one hidden. */
export const ownWindow = { isHidden: false }
