// The documents that viewers write: kept in the data folder, one folder a user.
import { createHmac, randomBytes } from 'node:crypto'
import { mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { json, textResponse } from '../http'
import { isBuiltInFolder } from './accounts'
import { initialDocument } from './initialDocuments'
import { accountFolder } from './newAccounts'
import { readJsonBody } from './readJsonBody'

const HOUR = 3600

/** In milliseconds. A journey whose device lives at another time takes the service along. */
let ahead = 0
export function setServiceClockOffset(ms: number): void {
  ahead = ms
}
const serviceTime = () => Date.now() + ahead
const now = () => Math.floor(serviceTime() / 1000)

// Made anew at each start: applications ask for a fresh address when theirs is refused.
let signingKey = randomBytes(32)

const signature = (path: string, date: string, seconds: string) =>
  createHmac('sha256', signingKey).update([path, date, seconds].join('\n')).digest('hex')

/** An address at which this one file may be read or written for an hour, as object storages sign them. */
export function signedDocumentAddress(origin: string, username: string, file: string): string {
  const folders = accountFolder(username).replace(/./g, '$&/')
  const path = `/storage/eu/demo-profiles/users/${folders}${file}`
  const date = new Date(serviceTime()).toISOString().replace(/[-:]|\.\d+/g, '')
  return `${origin}${path}?X-Amz-Date=${date}&X-Amz-Expires=${HOUR}&X-Amz-Signature=${signature(path, date, `${HOUR}`)}`
}

function isSigned({ path, query }: DemoRequest): boolean {
  const [date, seconds] = [query.get('X-Amz-Date') ?? '', query.get('X-Amz-Expires') ?? '']
  if (query.get('X-Amz-Signature') !== signature(path, date, seconds)) return false
  const signed = Date.parse(date.replace(/^(\d{4})(\d\d)(\d\d)T(\d\d)(\d\d)/, '$1-$2-$3T$4:$5:')) / 1000
  // A journey may move the time while a request is under way.
  return Math.min(now(), Date.now() / 1000) <= signed + Number(seconds)
}

/** Every account has its first documents and its first balance again. What a page that is closed still writes is refused. */
export function resetDocuments(dataFolder: string): Promise<void> {
  signingKey = randomBytes(32)
  return rm(join(dataFolder, 'users'), { recursive: true, force: true, maxRetries: 3 })
}

const DOCUMENT_NAME = /^(profiles_v2|profiles|messages|profile_[\w-]{1,100})\.json$/
const FILE = '((?:[A-Za-z0-9]/)+)([\\w-]+\\.json)$'
// Lock codes and purchases stand in them: without a signature nobody reads any, wherever older applications look for them.
const DOCUMENT = new RegExp(`^/storage/[^/]+/[^/]+/users/${FILE}`)

async function documentOf({ dataFolder, origin }: DemoRequest, folders: string, file: string): Promise<unknown> {
  const user = folders.replaceAll('/', '')
  const written = await readFile(join(dataFolder, 'users', user, file), 'utf8').catch(() => undefined)
  // Pictures of profiles are kept with their whole address, and another start may have another port.
  if (written) return JSON.parse(written.replace(/http:\/\/(localhost|127\.0\.0\.1):\d+/g, origin))
  return isBuiltInFolder(user) || file === 'messages.json'
    ? initialDocument(user, file, { origin, now: now() })
    : undefined
}

async function write(call: DemoRequest, folders: string, file: string): Promise<DemoResponse> {
  const body = await call.body()
  try {
    JSON.parse(body)
  } catch {
    return textResponse(400, 'No JSON')
  }
  const folder = join(call.dataFolder, 'users', folders.replaceAll('/', ''))
  await mkdir(folder, { recursive: true })
  // A document is replaced whole, or not at all.
  const draft = join(folder, `${file}.${crypto.randomUUID()}`)
  await writeFile(draft, body)
  await rename(draft, join(folder, file))
  return textResponse(200, '')
}

// Every device of this account is asked to sign out. Whoever types the password gets in again.
const signedOut = (profiles: unknown) => {
  const { devices, ...rest } = profiles as { devices: object[] }
  return { ...rest, devices: devices.map(device => ({ ...device, logout: true })) }
}

async function sign(call: DemoRequest, answer: (address: string) => object): Promise<DemoResponse> {
  const { username, fileName } = await readJsonBody(call)
  if (typeof username !== 'string' || typeof fileName !== 'string') return json({ error: 'Whose file?' }, 400)
  if (!DOCUMENT_NAME.test(fileName)) return json({ error: 'No such document' }, 400)
  return json(answer(signedDocumentAddress(call.origin, username, fileName)))
}

export const documentRoutes: DemoRoute[] = [
  {
    method: 'POST',
    path: /^\/api\/v1\/auth\/presigned-url-pair$/,
    answer: call => sign(call, address => ({ get: address, put: address })),
  },
  {
    method: 'POST',
    path: /^\/api\/v1\/auth\/presigned-url$/,
    answer: call => sign(call, url => ({ url })),
  },
  {
    path: DOCUMENT,
    answer: async (call, folders = '', file = '') => {
      if (!isSigned(call)) return textResponse(403, 'This address is not valid')
      const found = await documentOf(call, folders, file)
      if (found === undefined) return undefined
      return json(folders === 'k/i/c/k/e/d/' && file === 'profiles_v2.json' ? signedOut(found) : found)
    },
  },
  {
    method: 'PUT',
    path: DOCUMENT,
    answer: (call, folders = '', file = '') =>
      isSigned(call) ? write(call, folders, file) : textResponse(403, 'This address is not valid'),
  },
]
