import { baseH, baseW } from '../../contract/screenConfig.ts'

/** Keeps the design canvas as large as the window allows. */
export function fitCanvas(): void {
  const scale = () => {
    const zoom = Math.min(window.innerWidth / baseW, window.innerHeight / baseH)
    document.documentElement.style.setProperty('--zoom', String(zoom))
  }
  scale()
  window.addEventListener('resize', scale)
}
