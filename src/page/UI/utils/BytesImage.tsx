import { type ComponentPropsWithoutRef, useEffect, useMemo, useState } from 'react'
import { canBeShown, fileOf } from '../../store/pictures/files.ts'

interface BytesImageProps extends Omit<ComponentPropsWithoutRef<'img'>, 'src'> {
  /** Of a PNG or GIF file. */
  bytes: Uint8Array
}

/** A picture that has no address. A file that is none, or claims an absurd size, shows nothing. */
export function BytesImage({ bytes, alt = '', ...img }: BytesImageProps) {
  const [address, setAddress] = useState<string>()
  const isShown = useMemo(() => canBeShown(bytes), [bytes])
  useEffect(() => {
    const made = URL.createObjectURL(fileOf(bytes))
    setAddress(made)
    return () => URL.revokeObjectURL(made)
  }, [bytes])
  return isShown && <img {...img} alt={alt} src={address} />
}
