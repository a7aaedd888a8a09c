/** The design canvas of every screen, in logical pixels: the window is this canvas, scaled as a whole. */
export const baseW = 1220
export const baseH = 730
