import { storeRegistry } from '../../../store/registry.ts'

/** Shows the frames from the current one on, each for its delay times the given number of milliseconds. */
export function playAnimation(perDelay: number): void {
  const { userGifStore } = storeRegistry
  const { delayArr } = userGifStore
  stopAnimation()
  userGifStore.setplay(true)
  if (userGifStore.currentSelect >= delayArr.length - 1) userGifStore.setCurrentSelect(0)
  const showNext = () => {
    const next = userGifStore.currentSelect + 1
    if (next >= delayArr.length) return stopAnimation()
    userGifStore.setCurrentSelect(next)
    wait()
  }
  const wait = () => {
    userGifStore.settimer(setTimeout(showNext, perDelay * (delayArr[userGifStore.currentSelect] ?? 0)))
  }
  wait()
}

export function stopAnimation(): void {
  const { userGifStore } = storeRegistry
  clearTimeout(userGifStore.timer)
  userGifStore.setplay(false)
}
