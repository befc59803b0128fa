// Receives the application's reports. Usage reports are discarded, crash and bug reports are appended to reports.jsonl
// in the data folder.
import { randomBytes } from 'node:crypto'
import { appendFile, mkdir } from 'node:fs/promises'
import { join } from 'node:path'
import { readJsonBody } from './accounts/readJsonBody'
import { type DemoRequest, type DemoResponse, type DemoRoute, json, mimeTypeOf, textResponse } from './http'

export const DEMO_REPORT_KEY = '0123456789abcdef0123456789abcdef'

/**
 * The key is checked and then left out of what is stored. JSON escapes line breaks inside strings,
 * so each report takes exactly one line of the file.
 */
async function saveReport(request: DemoRequest, kind: 'crash' | 'bug'): Promise<DemoResponse> {
  const { key, ...report } = await readJsonBody(request)
  if (key !== DEMO_REPORT_KEY) return textResponse(403, 'Unknown key')
  // With `recursive`, an existing folder is no error.
  await mkdir(request.dataFolder, { recursive: true })
  await appendFile(join(request.dataFolder, 'reports.jsonl'), `${JSON.stringify({ kind, ...report })}\n`)
  return { status: 204 }
}

/** Bug report sessions of running applications, and whether a second device has been paired with them. */
const sessions = new Map<string, 'waiting' | 'paired'>()

/**
 * Serves both to open a session and to ask for its state. A known session is returned as it is,
 * while a missing or unknown one gets a new name of 12 hexadecimal digits. Sessions are only kept
 * in memory, so after a restart an application receives a new one.
 */
async function getSession(request: DemoRequest): Promise<DemoResponse> {
  const { key, session: knownSession } = await readJsonBody(request)
  if (key !== DEMO_REPORT_KEY) return textResponse(403, 'Unknown key')
  const session =
    typeof knownSession === 'string' && sessions.has(knownSession) ? knownSession : randomBytes(6).toString('hex')
  // Keeps "paired" when the application asks again; only a new session starts as "waiting".
  const state = sessions.get(session) ?? 'waiting'
  sessions.set(session, state)
  return json({ session, state, pairUrl: `${request.origin}/api/v1/bugs/pair/${session}` })
}

const PAIRED = `<!doctype html><html lang="en"><meta name="viewport" content="width=device-width">
<title>Paired</title><body style="font: 1.25rem sans-serif; padding: 2rem">This device is paired.`

/**
 * Only a session handed out by `getSession` can be paired. Opening the address twice changes
 * nothing more.
 */
function pair(session: string): DemoResponse | undefined {
  if (!sessions.has(session)) return undefined
  sessions.set(session, 'paired')
  return { type: mimeTypeOf('.html'), body: PAIRED }
}

export const reportRoutes: DemoRoute[] = [
  {
    method: 'POST',
    path: /^\/api\/v1\/(appUsage|apps\/error|contentConsumption|contentSearched)$/,
    // Answers without reading the body.
    respond: () => ({ status: 204 }),
  },
  { method: 'POST', path: /^\/api\/v1\/crashes$/, respond: request => saveReport(request, 'crash') },
  { method: 'POST', path: /^\/api\/v1\/bugs\/reports$/, respond: request => saveReport(request, 'bug') },
  { method: 'POST', path: /^\/api\/v1\/bugs\/sessions$/, respond: getSession },
  { path: /^\/api\/v1\/bugs\/pair\/(\w+)$/, respond: (_, session = '') => pair(session) },
]
