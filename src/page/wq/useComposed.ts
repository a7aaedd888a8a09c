import { type ChangeEvent, type CompositionEvent, useState } from 'react'

/**
 * The text of a field whose owner changes or refuses some of what is typed. While a word of an input method is being
 * chosen the field shows it as it comes: the owner would break it off, and gets only the chosen one.
 */
export function useComposed(value: string | number, take: (text: string) => void) {
  const [composed, setComposed] = useState<string>()
  return {
    value: composed ?? value,
    onChange: ({ target, nativeEvent }: ChangeEvent<HTMLInputElement>) =>
      'isComposing' in nativeEvent && nativeEvent.isComposing ? setComposed(target.value) : take(target.value),
    onCompositionEnd: ({ currentTarget }: CompositionEvent<HTMLInputElement>) => {
      setComposed(undefined)
      take(currentTarget.value)
    },
  }
}

/** An input method may write digits as wide as its letters. */
export const withPlainDigits = (text: string): string => text.normalize('NFKC')
