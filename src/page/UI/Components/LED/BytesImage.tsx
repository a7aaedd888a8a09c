import { type ComponentPropsWithoutRef, useEffect, useState } from 'react'

interface BytesImageProps extends Omit<ComponentPropsWithoutRef<'img'>, 'src'> {
  /** Of a PNG or GIF file. */
  bytes: Uint8Array
}

const G = 0x47

/** A picture that has no address. */
export function BytesImage({ bytes, alt = '', ...img }: BytesImageProps) {
  const [address, setAddress] = useState<string>()
  useEffect(() => {
    const type = bytes[0] === G ? 'image/gif' : 'image/png'
    const made = URL.createObjectURL(new Blob([Uint8Array.from(bytes)], { type }))
    setAddress(made)
    return () => URL.revokeObjectURL(made)
  }, [bytes])
  return <img {...img} alt={alt} src={address} />
}
