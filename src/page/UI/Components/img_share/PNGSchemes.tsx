import { SharedImages } from './SharedImages.tsx'

/** Pictures and animations that users shared for screens like the current one. */
export const PNGSchemes = () => <SharedImages view="PNGSchemes" nameTitle="图片名称" />
