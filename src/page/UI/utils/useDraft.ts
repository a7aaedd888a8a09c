import { useState } from 'react'

/** What the user has made of something and not confirmed. It is gone for good once one of its sources is another. */
export function useDraft<T>(...sources: unknown[]): [T | undefined, (draft: T | undefined) => void] {
  const [kept, keep] = useState<{ draft?: T; sources: unknown[] }>({ sources })
  const isStale = sources.some((source, at) => source !== kept.sources[at])
  if (isStale) keep({ sources })
  return [isStale ? undefined : kept.draft, (draft) => keep((now) => ({ ...now, draft }))]
}
