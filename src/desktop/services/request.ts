import { setDefaultAutoSelectFamilyAttemptTimeout } from 'node:net'

// Where a name has several addresses, Node.js gives each a quarter of a second: too little for a server far away.
setDefaultAutoSelectFamilyAttemptTimeout(2000)

/** How long a service may take to answer a question; a download has no limit. */
export const questionLimit = 8000

/** Unencrypted requests stay on this machine. */
function isSafe(address: string): boolean {
  const url = URL.canParse(address) ? new URL(address) : undefined
  return url?.protocol === 'https:' || (url?.protocol === 'http:' && /^(127\.0\.0\.1|localhost)$/.test(url.hostname))
}

/**
 * Nothing when the service is off or gives no answer. Addresses aren't logged: a query may hold an access code.
 * A redirect is followed where nothing is sent, and each of its steps must be as safe as the first.
 */
export async function request(address: string, init: RequestInit = {}, redirects = 5): Promise<Response | undefined> {
  if (!address) return undefined
  if (!isSafe(address)) {
    console.error('A service address, or one that a service leads to, is no HTTPS address.')
    return undefined
  }
  try {
    const answer = await fetch(address, { ...init, redirect: 'manual' })
    const next = answer.headers.get('location')
    if (!next || init.method === 'POST' || redirects === 0) return answer
    return await request(new URL(next, address).href, init, redirects - 1)
  } catch (error) {
    console.error(`${new URL(address).host} did not answer:`, (error as Error).message)
    return undefined
  }
}

export const postJson = (address: string, body: unknown, headers: Record<string, string> = {}, limit = questionLimit) =>
  request(address, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', ...headers },
    body: JSON.stringify(body),
    signal: AbortSignal.timeout(limit),
  })
