// Stores the documents that the application writes for each account, in one folder per account.
import { createHmac, randomBytes } from 'node:crypto'
import { mkdir, readFile, rename, rm, writeFile } from 'node:fs/promises'
import { join } from 'node:path'
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { json, textResponse } from '../http'
import { isBuiltInAccountFolder } from './accounts'
import { initialDocument } from './initialDocuments'
import { readJsonBody } from './readJsonBody'
import { accountFolder } from './registeredAccounts'

const HOUR = 3600

/** Set by end-to-end tests that change the device's time, so that the service agrees with it. */
let clockOffsetMs = 0
export function setServiceClockOffset(ms: number): void {
  clockOffsetMs = ms
}
const serviceTime = () => Date.now() + clockOffsetMs
const now = () => Math.floor(serviceTime() / 1000)

// The key is created at each start. The application requests a new URL if the signature of its old one is refused.
let signingKey = randomBytes(32)

const signature = (path: string, date: string, seconds: string) =>
  createHmac('sha256', signingKey).update([path, date, seconds].join('\n')).digest('hex')

/** Returns a URL that can read and write one document for an hour. */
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
  // An end-to-end test may change the service's time during a request, so the earlier time counts.
  return Math.min(now(), Date.now() / 1000) <= signed + Number(seconds)
}

/**
 * Restores the initial documents, balances and passwords of the built-in accounts, and deletes the registered accounts.
 * The new key refuses late writes of pages that were closed before.
 */
export function resetDocuments(dataFolder: string): Promise<void> {
  signingKey = randomBytes(32)
  return rm(join(dataFolder, 'users'), { recursive: true, force: true, maxRetries: 3 })
}

const DOCUMENT_NAME = /^(profiles_v2|profiles|messages|profile_[\w-]{1,100})\.json$/
const FILE = '((?:[A-Za-z0-9]/)+)([\\w-]+\\.json)$'
// Documents contain parental codes and purchases, so reading them needs a signature.
const DOCUMENT = new RegExp(`^/storage/[^/]+/[^/]+/users/${FILE}`)

async function documentOf({ dataFolder, origin }: DemoRequest, folders: string, file: string): Promise<unknown> {
  const user = folders.replaceAll('/', '')
  const saved = await readFile(join(dataFolder, 'users', user, file), 'utf8').catch(() => undefined)
  // Profiles contain the full URLs of their avatars, and the server may have had another port when they were saved.
  if (saved) return JSON.parse(saved.replace(/http:\/\/(localhost|127\.0\.0\.1):\d+/g, origin))
  return isBuiltInAccountFolder(user) || file === 'messages.json'
    ? initialDocument(user, file, { origin, now: now() })
    : undefined
}

async function saveDocument(request: DemoRequest, folders: string, file: string): Promise<DemoResponse> {
  const body = await request.body()
  try {
    JSON.parse(body)
  } catch {
    return textResponse(400, 'The body is not valid JSON')
  }
  const folder = join(request.dataFolder, 'users', folders.replaceAll('/', ''))
  await mkdir(folder, { recursive: true })
  // Written to a temporary file first, so that nobody reads half a document.
  const temporaryFile = join(folder, `${file}.${crypto.randomUUID()}`)
  await writeFile(temporaryFile, body)
  await rename(temporaryFile, join(folder, file))
  return textResponse(200, '')
}

// The account `kicked` signs out its devices.
const withSignedOutDevices = (profiles: unknown) => {
  const { devices, ...rest } = profiles as { devices: object[] }
  return { ...rest, devices: devices.map(device => ({ ...device, logout: true })) }
}

async function respondWithSignedAddress(
  request: DemoRequest,
  toBody: (address: string) => object,
): Promise<DemoResponse> {
  const { username, fileName } = await readJsonBody(request)
  if (typeof username !== 'string' || typeof fileName !== 'string') return json({ error: 'A name is missing' }, 400)
  if (!DOCUMENT_NAME.test(fileName)) return json({ error: 'No such document' }, 400)
  return json(toBody(signedDocumentAddress(request.origin, username, fileName)))
}

export const documentRoutes: DemoRoute[] = [
  {
    method: 'POST',
    path: /^\/api\/v1\/auth\/presigned-url-pair$/,
    respond: request => respondWithSignedAddress(request, address => ({ get: address, put: address })),
  },
  {
    method: 'POST',
    path: /^\/api\/v1\/auth\/presigned-url$/,
    respond: request => respondWithSignedAddress(request, url => ({ url })),
  },
  {
    path: DOCUMENT,
    respond: async (request, folders = '', file = '') => {
      if (!isSigned(request)) return textResponse(403, 'This URL is not valid')
      const document = await documentOf(request, folders, file)
      if (document === undefined) return undefined
      return json(folders === 'k/i/c/k/e/d/' && file === 'profiles_v2.json' ? withSignedOutDevices(document) : document)
    },
  },
  {
    method: 'PUT',
    path: DOCUMENT,
    respond: (request, folders = '', file = '') =>
      isSigned(request) ? saveDocument(request, folders, file) : textResponse(403, 'This URL is not valid'),
  },
]
