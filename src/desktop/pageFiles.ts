import { readFile } from 'node:fs/promises'
import type { ServerResponse } from 'node:http'
import { extname, join } from 'node:path'

const contentTypes: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.css': 'text/css',
  '.png': 'image/png',
  '.gif': 'image/gif',
  '.jpg': 'image/jpeg',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
  '.ttf': 'font/ttf',
}

const headers = {
  'Content-Security-Policy':
    "default-src 'self'; img-src 'self' data: blob:; object-src 'none'; base-uri 'none'; frame-ancestors 'none'",
  'X-Content-Type-Options': 'nosniff',
  'Referrer-Policy': 'no-referrer',
  'Cache-Control': 'no-cache',
}

/** Answers with a file below the folder. The path comes from outside: nothing of it may lead out of the folder. */
export async function sendFile(response: ServerResponse, folder: string, encodedPath: string): Promise<void> {
  const segments = encodedPath.split('/').map(decoded)
  const name = segments.at(-1) ?? ''
  const type =
    segments.every((segment) => /^[^/\\\0]+$/.test(segment) && segment !== '..') && contentTypes[extname(name)]
  const bytes = type ? await readFile(join(folder, ...segments)).catch(() => undefined) : undefined
  if (bytes) response.writeHead(200, { ...headers, 'Content-Type': type || undefined }).end(bytes)
  else response.writeHead(404, headers).end()
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return ''
  }
}
