// The demo operator: one server that plays a whole streaming service, and serves the application beside it.
import type { IncomingMessage, ServerResponse } from 'node:http'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { setTimeout as wait } from 'node:timers/promises'
import { accountRoutes } from './accounts/routes'
import { applicationFile } from './application'
import { registerCataloguePictures } from './catalogue/pictures'
import { catalogueRoutes } from './catalogue/routes'
import { feedRoutes } from './feeds/routes'
import { helpRoutes } from './help'
import type { DemoRequest, DemoResponse, DemoRoute } from './http'
import { decodePath, mimeTypeOf, send, textResponse } from './http'
import { mediaRoutes } from './media/routes'
import { pictureRoutes } from './pictures/routes'
import { proxyRoutes } from './proxyRoutes'
import { reportRoutes } from './reportRoutes'
import { startRoutes } from './startRoutes'

type Rule = {
  /** A part of the path, or a pattern for it. */
  path: RegExp | string
  /** Only requests of this method. */
  method?: string
  /** Milliseconds before the answer. */
  delay?: number
  /** Answers with this status, and with a short text if no body is given. */
  status?: number
  /** Texts go out as they are, anything else as JSON. */
  body?: unknown
  /** Never answers. */
  hang?: boolean
  /** How often the rule holds; always, if not given. */
  times?: number
}

type Asked = { method: string; path: string; query: Record<string, string> }

export type DemoServer = {
  /** False: the request is not for the operator, and nothing was answered. */
  handle(request: IncomingMessage, response: ServerResponse): Promise<boolean>
  listen(port: number, host?: string): Promise<{ port: number; address: string }>
  close(): Promise<void>
  /** Changes answers until the returned function is called. The newest rule for a path wins. */
  rule(rule: Rule): () => void
  readonly rules: readonly Rule[]
  /** What was asked, oldest first. */
  readonly requests: Asked[]
}

const SERVICE = /^\/(api|content|storage|proxy|resizer|ads|pixel|drm|idp|evergent|store|media|feeds)(\/|$)/
const REMEMBERED_REQUESTS = 5000
const LARGEST_BODY = 5_000_000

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
  const requests: Asked[] = []
  registerCataloguePictures()
  const routes: DemoRoute[] = [
    ...startRoutes,
    ...accountRoutes,
    ...reportRoutes,
    ...helpRoutes,
    ...catalogueRoutes,
    ...pictureRoutes,
    ...mediaRoutes,
    ...feedRoutes,
    ...proxyRoutes(answerTo),
  ]

  async function answerTo(call: DemoRequest): Promise<DemoResponse> {
    return (await changedByRule(call)) ?? (await answerOfService(call)) ?? textResponse(404, 'Not found')
  }

  async function answerOfService(call: DemoRequest): Promise<DemoResponse | undefined> {
    const method = call.method === 'HEAD' ? 'GET' : call.method
    for (const route of routes) {
      const found = method === (route.method ?? 'GET') && route.path.exec(call.path)
      if (found) return route.answer(call, ...found.slice(1))
    }
    return routes.some(({ path }) => path.test(call.path)) ? textResponse(405, 'Method not allowed') : undefined
  }

  async function changedByRule({ path, method }: DemoRequest): Promise<DemoResponse | undefined> {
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

  async function answerToRequest(call: DemoRequest, request: IncomingMessage): Promise<DemoResponse | undefined> {
    if (!SERVICE.test(call.path)) return (await changedByRule(call)) ?? applicationFile(call, dist)
    const body = await readBody(request)
    if (body === undefined) return { ...textResponse(413, 'Content too large'), headers: CROSS_ORIGIN }
    const answer = call.method === 'OPTIONS' ? { status: 204 } : await answerTo({ ...call, body: async () => body })
    return { ...answer, headers: { ...(answer.isForOwnPages ? {} : CROSS_ORIGIN), ...answer.headers } }
  }

  async function handle(request: IncomingMessage, response: ServerResponse): Promise<boolean> {
    const started = Date.now()
    const call = readCall(request, dataFolder)
    if (!call) {
      await send(request, response, textResponse(400, 'Bad request'))
      return true
    }
    requests.push({ method: call.method, path: call.path, query: Object.fromEntries(call.query) })
    if (requests.length > REMEMBERED_REQUESTS) requests.shift()

    let answer: DemoResponse | undefined
    try {
      answer = (await answerToRequest(call, request)) ?? (dist ? textResponse(404, 'Not found') : undefined)
    } catch (error) {
      console.error(error)
      answer = textResponse(500, 'The demo operator failed')
    }
    if (!answer) return false
    // Queries carry passwords and tokens: only the path is ever written down.
    if (log) console.log(`${call.method} ${encodeURI(call.path)} ${answer.status ?? 200} ${Date.now() - started} ms`)
    if (!answer.hang) await send(request, response, answer)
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

// The address is cut by hand: a URL parser would resolve "..", and take "//name" for a host.
function readCall(request: IncomingMessage, dataFolder: string): DemoRequest | undefined {
  const [address = '/', query = ''] = (request.url ?? '/').split(/\?(.*)/s)
  const path = decodePath(address)
  if (path === undefined) return undefined
  return {
    method: request.method ?? 'GET',
    path,
    query: new URLSearchParams(query),
    origin: `http://${request.headers.host}`,
    headers: request.headers,
    // Only the service reads a body; the development server gets its requests untouched.
    body: async () => '',
    dataFolder,
  }
}

// Nothing for a body that is too large. It is still read to its end, or the caller wouldn't hear the answer.
async function readBody(request: IncomingMessage): Promise<string | undefined> {
  const parts: Buffer[] = []
  let size = 0
  for await (const part of request) {
    size += part.length
    if (size <= LARGEST_BODY) parts.push(part)
  }
  return size > LARGEST_BODY ? undefined : Buffer.concat(parts).toString()
}
