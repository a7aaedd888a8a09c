import { type ComponentPropsWithoutRef, useEffect, useState } from 'react'
import { declaredSize, isGif } from '../../../../contract/pictureSize.ts'
import { fileOf, isTooLarge } from '../../../store/pictures/files.ts'

interface BytesImageProps extends Omit<ComponentPropsWithoutRef<'img'>, 'src'> {
  /** Of a PNG or GIF file. */
  bytes: Uint8Array
}

/** A picture that has no address. A file that is none, or claims an absurd size, shows nothing. */
export function BytesImage({ bytes, alt = '', ...img }: BytesImageProps) {
  const [address, setAddress] = useState<string>()
  const size = declaredSize(bytes)
  const isShown = size && !isTooLarge(size, isGif(bytes))
  useEffect(() => {
    const made = URL.createObjectURL(fileOf(bytes))
    setAddress(made)
    return () => URL.revokeObjectURL(made)
  }, [bytes])
  return isShown && <img {...img} alt={alt} src={address} />
}
