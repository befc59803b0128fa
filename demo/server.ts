// The demo operator: a server that simulates a streaming service, and also serves the application.
import type { IncomingMessage, ServerResponse } from 'node:http'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'
import { accountRoutes } from './accounts/routes'
import { applicationFile } from './application'
import { registerCatalogueImages } from './catalogue/images'
import { catalogueRoutes } from './catalogue/routes'
import { feedRoutes } from './feeds/routes'
import { helpRoutes } from './help'
import type { DemoRequest, DemoResponse, DemoRoute } from './http'
import { decodePath, mimeTypeOf, send, textResponse } from './http'
import { imageRoutes } from './images/routes'
import { mediaRoutes } from './media/routes'
import { proxyRoutes } from './proxyRoutes'
import { reportRoutes } from './reportRoutes'
import { startRoutes } from './startRoutes'

type Rule = {
  /** A part of the path, or a pattern for it. */
  path: RegExp | string
  /** Only requests of this method. */
  method?: string
  /** Delay of the response in milliseconds. */
  delay?: number
  /** Status of the response. Without `body` it has a short text. */
  status?: number
  /** Strings are sent as they are, anything else as JSON. */
  body?: unknown
  /** Never responds. */
  hang?: boolean
  /** The number of requests that the rule applies to. Unlimited by default. */
  times?: number
}

type RecordedRequest = { method: string; path: string; query: Record<string, string> }

export type DemoServer = {
  /** Returns false if the request isn't for the operator. The caller has to respond then. */
  handle(request: IncomingMessage, response: ServerResponse): Promise<boolean>
  listen(port: number, host?: string): Promise<{ port: number; address: string }>
  close(): Promise<void>
  /** Changes responses. The returned function removes the rule, and the newest matching rule wins. */
  rule(rule: Rule): () => void
  readonly rules: readonly Rule[]
  /** The latest requests, oldest first. */
  readonly requests: RecordedRequest[]
}

const SERVICE_PATHS = /^\/(api|content|storage|proxy|resizer|ads|pixel|drm|idp|evergent|store|media|feeds)(\/|$)/
const MAX_RECORDED_REQUESTS = 5000
const MAX_BODY_BYTES = 5_000_000

const CROSS_ORIGIN = {
  'Access-Control-Allow-Origin': '*',
  'Access-Control-Allow-Methods': 'GET, PUT, POST, OPTIONS',
  'Access-Control-Allow-Headers': 'Accept, Content-Type, User-Agent, Range, x-keyos-authorization',
  'Access-Control-Expose-Headers': 'Content-Length, Content-Range',
  'Access-Control-Max-Age': '600',
}

export function createDemoServer(options: { dist?: string; dataFolder?: string; log?: boolean } = {}): DemoServer {
  const { dist, dataFolder = '.demo-data', log = false } = options
  const rules: Rule[] = []
  const requests: RecordedRequest[] = []
  registerCatalogueImages()
  const routes: DemoRoute[] = [
    ...startRoutes,
    ...accountRoutes,
    ...reportRoutes,
    ...helpRoutes,
    ...catalogueRoutes,
    ...imageRoutes,
    ...mediaRoutes,
    ...feedRoutes,
    ...proxyRoutes(serviceResponse),
  ]

  async function serviceResponse(request: DemoRequest): Promise<DemoResponse> {
    return (await ruleResponse(request)) ?? (await routeResponse(request)) ?? textResponse(404, 'Not found')
  }

  async function routeResponse(request: DemoRequest): Promise<DemoResponse | undefined> {
    const method = request.method === 'HEAD' ? 'GET' : request.method
    for (const route of routes) {
      const found = method === (route.method ?? 'GET') && route.path.exec(request.path)
      if (found) return route.respond(request, ...found.slice(1))
    }
    return routes.some(({ path }) => path.test(request.path)) ? textResponse(405, 'Method not allowed') : undefined
  }

  async function ruleResponse({ path, method }: DemoRequest): Promise<DemoResponse | undefined> {
    const rule = rules
      .filter(rule => (rule.method ?? method) === method)
      .filter(({ path: part }) => (typeof part === 'string' ? path.includes(part) : part.test(path)))
      .at(-1)
    if (!rule) return undefined
    if (rule.times !== undefined && --rule.times <= 0) rules.splice(rules.indexOf(rule), 1)
    if (rule.delay) await wait(rule.delay, undefined, { ref: false })
    if (rule.hang) return { hang: true }
    if (rule.body === undefined) return rule.status ? textResponse(rule.status, `Status ${rule.status}`) : undefined
    const body = typeof rule.body === 'string' ? rule.body : JSON.stringify(rule.body)
    return { status: rule.status, type: mimeTypeOf(path), body }
  }

  async function createResponse(demoRequest: DemoRequest, request: IncomingMessage): Promise<DemoResponse | undefined> {
    if (!SERVICE_PATHS.test(demoRequest.path))
      return (await ruleResponse(demoRequest)) ?? applicationFile(demoRequest, dist)
    const body = await readBody(request)
    if (body === undefined) return { ...textResponse(413, 'Content too large'), headers: CROSS_ORIGIN }
    const result =
      demoRequest.method === 'OPTIONS'
        ? { status: 204 }
        : await serviceResponse({ ...demoRequest, body: async () => body })
    return { ...result, headers: { ...(result.isSameOriginOnly ? {} : CROSS_ORIGIN), ...result.headers } }
  }

  async function handle(request: IncomingMessage, response: ServerResponse): Promise<boolean> {
    const started = Date.now()
    const demoRequest = toDemoRequest(request, dataFolder)
    if (!demoRequest) {
      await send(request, response, textResponse(400, 'Bad request'))
      return true
    }
    requests.push({ method: demoRequest.method, path: demoRequest.path, query: Object.fromEntries(demoRequest.query) })
    if (requests.length > MAX_RECORDED_REQUESTS) requests.shift()

    let result: DemoResponse | undefined
    try {
      result = (await createResponse(demoRequest, request)) ?? (dist ? textResponse(404, 'Not found') : undefined)
    } catch (error) {
      console.error(error)
      result = textResponse(500, 'The demo operator has an internal error')
    }
    if (!result) return false
    // Queries contain passwords and tokens, so they aren't logged.
    if (log)
      console.log(
        `${demoRequest.method} ${encodeURI(demoRequest.path)} ${result.status ?? 200} ${Date.now() - started} ms`,
      )
    if (!result.hang) await send(request, response, result)
    return true
  }

  const server = createServer((request, response) => void handle(request, response))

  return {
    handle,
    rules,
    requests,
    rule(rule) {
      const added = { ...rule }
      rules.push(added)
      return () => {
        if (rules.includes(added)) rules.splice(rules.indexOf(added), 1)
      }
    },
    listen: (port, host = '127.0.0.1') =>
      new Promise((resolve, reject) => {
        server.once('error', reject)
        server.listen(port, host, () => {
          const { port: given } = server.address() as AddressInfo
          resolve({ port: given, address: `http://localhost:${given}` })
        })
      }),
    close: () =>
      new Promise(resolve => {
        server.close(() => resolve())
        server.closeAllConnections()
      }),
  }
}

// Splits the URL without a parser, which would resolve ".." and take "//name" for a host.
function toDemoRequest(request: IncomingMessage, dataFolder: string): DemoRequest | undefined {
  const [address = '/', query = ''] = (request.url ?? '/').split(/\?(.*)/s)
  const path = decodePath(address)
  if (path === undefined) return undefined
  return {
    method: request.method ?? 'GET',
    path,
    query: new URLSearchParams(query),
    origin: `http://${request.headers.host}`,
    headers: request.headers,
    // Only the body of service requests is read: the development server needs all other requests unread.
    body: async () => '',
    dataFolder,
  }
}

// Undefined for a body that is too large. It is still read to the end, otherwise the client wouldn't get the response.
async function readBody(request: IncomingMessage): Promise<string | undefined> {
  const chunks: Buffer[] = []
  let size = 0
  for await (const chunk of request) {
    size += chunk.length
    if (size <= MAX_BODY_BYTES) chunks.push(chunk)
  }
  return size > MAX_BODY_BYTES ? undefined : Buffer.concat(chunks).toString()
}
