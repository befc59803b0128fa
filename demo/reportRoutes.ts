// Takes what the application reports. Reports about usage are forgotten; those about faults are kept in reports.jsonl
// of the data folder, a line each.
import { randomBytes } from 'node:crypto'
import { appendFile, mkdir } from 'node:fs/promises'
import { join } from 'node:path'
import { readJsonBody } from './accounts/readJsonBody'
import { type DemoRequest, type DemoResponse, type DemoRoute, json, mimeTypeOf, textResponse } from './http'

export const DEMO_REPORT_KEY = '0123456789abcdef0123456789abcdef'

async function keep(call: DemoRequest, kind: 'crash' | 'bug'): Promise<DemoResponse> {
  const { key, ...report } = await readJsonBody(call)
  if (key !== DEMO_REPORT_KEY) return textResponse(403, 'Unknown key')
  await mkdir(call.dataFolder, { recursive: true })
  await appendFile(join(call.dataFolder, 'reports.jsonl'), `${JSON.stringify({ kind, ...report })}\n`)
  return { status: 204 }
}

/** Runs of the application that wait for a second device, and those that have one. */
const sessions = new Map<string, 'waiting' | 'paired'>()

async function sessionOf(call: DemoRequest): Promise<DemoResponse> {
  const { key, session: known } = await readJsonBody(call)
  if (key !== DEMO_REPORT_KEY) return textResponse(403, 'Unknown key')
  const session = typeof known === 'string' && sessions.has(known) ? known : randomBytes(6).toString('hex')
  const state = sessions.get(session) ?? 'waiting'
  sessions.set(session, state)
  return json({ session, state, pairUrl: `${call.origin}/api/v1/bugs/pair/${session}` })
}

const PAIRED = `<!doctype html><html lang="en"><meta name="viewport" content="width=device-width">
<title>Paired</title><body style="font: 1.25rem sans-serif; padding: 2rem">This device is paired.`

function pair(session: string): DemoResponse | undefined {
  if (!sessions.has(session)) return undefined
  sessions.set(session, 'paired')
  return { type: mimeTypeOf('.html'), body: PAIRED }
}

export const reportRoutes: DemoRoute[] = [
  {
    method: 'POST',
    path: /^\/api\/v1\/(appUsage|apps\/error|contentConsumption|contentSearched)$/,
    answer: () => ({ status: 204 }),
  },
  { method: 'POST', path: /^\/api\/v1\/crashes$/, answer: call => keep(call, 'crash') },
  { method: 'POST', path: /^\/api\/v1\/bugs\/reports$/, answer: call => keep(call, 'bug') },
  { method: 'POST', path: /^\/api\/v1\/bugs\/sessions$/, answer: sessionOf },
  { path: /^\/api\/v1\/bugs\/pair\/(\w+)$/, answer: (_, session = '') => pair(session) },
]
