// Types of requests, responses and routes, and the code that sends a response.
import type { IncomingHttpHeaders, IncomingMessage, ServerResponse } from 'node:http'
import { pipeline } from 'node:stream/promises'
import { promisify } from 'node:util'
import { gzip } from 'node:zlib'

export type DemoRequest = {
  method: string
  /** Percent-decoded, without the query. */
  path: string
  query: URLSearchParams
  /** The URL by which the client reaches this server, for example "http://localhost:8080". */
  origin: string
  headers: IncomingHttpHeaders
  body: () => Promise<string>
  /** Folder for data that has to survive a restart. */
  dataFolder: string
  /** The request came through the operator's proxy. */
  isProxied?: boolean
}

export type DemoResponse = {
  status?: number
  type?: string
  headers?: Record<string, string>
  body?: string | Buffer
  /** Sent instead of `body`, in chunks until the client disconnects. */
  endlessBody?: AsyncIterable<Buffer>
  /** Sent without CORS headers, so pages of other origins can't read it. */
  isSameOriginOnly?: boolean
  /** Never responds, like a service that hangs. */
  hang?: boolean
}

export type DemoRoute = {
  /** GET by default. */
  method?: 'GET' | 'POST' | 'PUT'
  path: RegExp
  /** `parts` are the capture groups of `path`. Undefined means that there is no such file. */
  respond: (request: DemoRequest, ...parts: string[]) => DemoResponse | undefined | Promise<DemoResponse | undefined>
}

const MIME_TYPES: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.css': 'text/css; charset=utf-8',
  '.json': 'application/json; charset=utf-8',
  '.map': 'application/json; charset=utf-8',
  '.webmanifest': 'application/manifest+json; charset=utf-8',
  '.svg': 'image/svg+xml; charset=utf-8',
  '.txt': 'text/plain; charset=utf-8',
  '.xml': 'application/xml; charset=utf-8',
  '.vtt': 'text/vtt; charset=utf-8',
  '.m3u8': 'application/vnd.apple.mpegurl; charset=utf-8',
  '.mpd': 'application/dash+xml; charset=utf-8',
  '.wasm': 'application/wasm',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.webp': 'image/webp',
  '.ico': 'image/x-icon',
  '.woff2': 'font/woff2',
  '.woff': 'font/woff',
  '.ts': 'video/mp2t',
  '.m4s': 'video/iso.segment',
  '.mp4': 'video/mp4',
  '.m4a': 'audio/mp4',
  '.mp3': 'audio/mpeg',
}

export const mimeTypeOf = (path: string) =>
  MIME_TYPES[/\.\w+$/.exec(path)?.[0].toLowerCase() ?? ''] ?? 'application/octet-stream'

/** Undefined for a path with invalid percent-encoding. */
export function decodePath(path: string): string | undefined {
  try {
    return decodeURIComponent(path)
  } catch {
    return undefined
  }
}

export const json = (value: unknown, status = 200): DemoResponse => ({
  status,
  type: mimeTypeOf('.json'),
  body: JSON.stringify(value),
})

// Plain text, because the application could take a JSON error page for data.
export const textResponse = (status: number, text: string): DemoResponse => ({
  status,
  type: mimeTypeOf('.txt'),
  body: text,
})

const compress = promisify(gzip)
// An unchanged file keeps its buffer (see files.ts), so it isn't compressed again.
const compressed = new WeakMap<Buffer, Promise<Buffer>>()

function gzipped(body: Buffer): Promise<Buffer> {
  const result = compressed.get(body) ?? compress(body)
  compressed.set(body, result)
  return result
}

type Range = { from: number; to: number } | 'outside'

// Requests for several ranges at once get the whole file, which HTTP allows.
function readRange(header: string | undefined, size: number): Range | undefined {
  const [, from, to] = /^bytes=(\d*)-(\d*)$/.exec(header ?? '') ?? []
  if (!from && !to) return undefined
  const first = from ? Number(from) : Math.max(0, size - Number(to))
  const last = from && to ? Math.min(Number(to), size - 1) : size - 1
  return first > last ? 'outside' : { from: first, to: last }
}

export async function send(request: IncomingMessage, response: ServerResponse, result: DemoResponse) {
  const type = result.type ?? mimeTypeOf('.txt')
  const headers: Record<string, string | number> = { 'Content-Type': type, ...result.headers }
  if (result.endlessBody) {
    response.writeHead(200, headers)
    if (request.method === 'HEAD') return void response.end()
    // The stream only ends when the client disconnects, which isn't an error.
    return pipeline(result.endlessBody, response).catch(() => {})
  }
  let status = result.status ?? 200
  let body = Buffer.isBuffer(result.body) ? result.body : Buffer.from(result.body ?? '')

  const range = status === 200 ? readRange(request.headers.range, body.length) : undefined
  if (status === 200) headers['Accept-Ranges'] = 'bytes'
  if (range === 'outside') {
    status = 416
    headers['Content-Range'] = `bytes */${body.length}`
    body = Buffer.alloc(0)
  } else if (range) {
    status = 206
    headers['Content-Range'] = `bytes ${range.from}-${range.to}/${body.length}`
    body = body.subarray(range.from, range.to + 1)
  } else if (/^text|charset|wasm/.test(type) && body.length > 1000) {
    headers.Vary = 'Accept-Encoding'
    if (/\bgzip\b/.test(String(request.headers['accept-encoding']))) {
      body = await gzipped(body)
      headers['Content-Encoding'] = 'gzip'
    }
  }

  headers['Content-Length'] = body.length
  response.writeHead(status, headers)
  response.end(request.method === 'HEAD' ? undefined : body)
}
