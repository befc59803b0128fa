// Sends the requests in the code blocks and tables of docs/service.md to the demo operator, and compares the responses
// with those in that page.
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import dayjs from 'dayjs'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import type * as z from 'zod/mini'
import { CONTENT_TYPE_CONFIG } from '../src/base/app/items/contentTypes'
import { AccountUserSchema } from '../src/base/schemas/account'
import { coerce } from '../src/base/schemas/coerce'
import { AppDescriptorSchema } from '../src/base/schemas/descriptor'
import { EpgDataSchema, ProgramSchema } from '../src/base/schemas/epg'
import { ChannelsSchema } from '../src/base/schemas/items/live'
import { MoviesSchema, SeriesSchema } from '../src/base/schemas/items/video'
import { LatestResponseSchema } from '../src/base/schemas/latest'
import { describeFaults } from '../src/base/schemas/parse'
import { isPlainObject } from '../src/base/schemas/values'
import { getPlatformStreamUrl } from '../src/services/player/addresses/platformStream'
import { createDemoServer, type DemoServer } from './server'

const page = readFileSync(new URL('../docs/service.md', import.meta.url), 'utf8')

type Example = { method: string; address: string; body?: string; response?: unknown }

const requestIn = (text: string): Omit<Example, 'response'> => {
  const [, method = '', address = '', body] = /^(GET|POST) (\S+)\s*(\{.*\})?/s.exec(text) ?? []
  return { method, address, body }
}

// Requests are in blocks, which a block with the response may follow, and in the first column of tables.
const blocks = [...page.matchAll(/^```http\n(.+?)^```(?:\n\n```json\n(.+?)^```)?/gms)].flatMap(([, text = '', json]) =>
  text
    .trim()
    .split(/\n(?=GET|POST)/)
    .map(request => ({ ...requestIn(request), response: json && JSON.parse(json) })),
)
const rows = [...page.matchAll(/^\| `((?:GET|POST) \S+)`(?: `(.+?)`)? +\| (?:`([[{].+?)`)?/gm)].map(
  ([, request, body = '', json]) => ({ ...requestIn(`${request} ${body}`), response: json && JSON.parse(json) }),
)
const examples: Example[] = [...blocks, ...rows]

const dataFolder = mkdtempSync(join(tmpdir(), 'service-'))
let operator: DemoServer
let origin: string
let pairingCode: string

beforeAll(async () => {
  operator = createDemoServer({ dataFolder })
  ;({ address: origin } = await operator.listen(0))
  pairingCode = (await (await fetch(`${origin}/api/v1/auth/code`)).json()).code
})
afterAll(async () => {
  await operator.close()
  rmSync(dataFolder, { recursive: true })
})

const FOLDERS: Record<string, string> = {
  contentCdn: 'content',
  storageCdn: 'storage',
  resizerBase: 'resizer',
  apiUrl: 'idp',
}

const withCurrentValues = (text: string) =>
  text
    .replace(/<(\w+)>/, (_, name) => `${origin}/${FOLDERS[name] ?? 'api/v1'}`)
    .replace('05-3-2026', dayjs().format('DD-M-YYYY'))
    .replace('K7P2QX', pairingCode)

/** Lists what a response lacks. Texts may differ, and so may times. */
function differences(example: unknown, actual: unknown, path = 'response'): string[] {
  if (Array.isArray(example)) {
    if (!Array.isArray(actual)) return [`${path} is no list`]
    return example.flatMap((member, index) => {
      const attempts = actual.map(other => differences(member, other, `${path}[${index}]`))
      return attempts.some(({ length }) => length === 0) ? [] : (attempts[0] ?? [`${path} is empty`])
    })
  }
  if (isPlainObject(example)) {
    if (!isPlainObject(actual)) return [`${path} is no record`]
    return Object.entries(example).flatMap(([key, value]) => differences(value, actual[key], `${path}.${key}`))
  }
  const isSame =
    typeof example === 'string' || Number(example) > 1e9 ? typeof example === typeof actual : example === actual
  return isSame ? [] : [`${path} is ${JSON.stringify(actual)}`]
}

test.each(examples)('the response to $method $address is as described', async ({ method, address, body, response }) => {
  const actual = await fetch(withCurrentValues(address), { method, body: body && withCurrentValues(body) })
  expect(actual.status).toBeLessThan(300)
  if (response) expect(differences(response, await actual.json())).toEqual([])
})

/** Checks the fields that a record has. Others may be missing in an example. */
function expectValid(schema: z.core.$ZodType, record: unknown): void {
  const { error } = (schema as z.ZodMiniType).safeParse(record)
  expect(describeFaults(error ?? { issues: [] }).filter(fault => fault.endsWith('is unknown'))).toEqual([])
  expect(coerce(schema, record)).toEqual(record)
}

const valueAt = (record: unknown, path: string) =>
  path.split('.').reduce((value, key) => (key ? (value as Record<string, unknown>)[key] : value), record)

test.each([
  ['/app.json', '', AppDescriptorSchema],
  ['/auth/login', 'user', AccountUserSchema],
  ['/mo1_bundle_v3.json', 'data.0.categories.0.movies.0', MoviesSchema],
  ['/m1_details.json', '', MoviesSchema],
  ['/s1_details.json', '', SeriesSchema],
  ['/li1_bundle_v3.json', 'data.0.categories.0.channels.0', ChannelsSchema],
  ['/li1_05', '0', EpgDataSchema],
  ['/ch1_05', '0', ProgramSchema],
  ['/latest.json', '', LatestResponseSchema],
])('the example for %s has no invalid field', (address, path, schema) => {
  const example = examples.find(example => example.address.includes(address))
  expectValid(schema, valueAt(example?.response, path))
})

test('the folder of each menu is right', () => {
  const described = [...page.matchAll(/`([A-Z]\w+)` *\| `([a-z]+)`/g)].map(([, menu, folder]) => [menu, folder])
  const { Recordings: _, ...types } = CONTENT_TYPE_CONFIG
  const expected = Object.values(types).map(({ listRoute, contentKey }) => [listRoute, contentKey])
  expect(described.sort()).toEqual(expected.sort())
})

test('each platform reads the stream address that is described', () => {
  const rows = [...page.matchAll(/^\| `(tizen_webos|standard_url|ios_tvos)` +\| (.+?)(?:, which .+)? +\|$/gm)]
  const urls = { tizen_webos: 'tizen_webos', standard_url: 'standard_url', ios_tvos: 'ios_tvos' }
  for (const [, address, platforms = ''] of rows) {
    for (const [, PLATFORM, inSafari] of platforms.matchAll(/`(\w+)`( in Safari)?/g)) {
      const userAgent = inSafari ? 'Macintosh' : ''
      vi.stubGlobal('window', { PLATFORM, navigator: { userAgent } })
      expect(getPlatformStreamUrl({ streams: { urls } }), PLATFORM).toBe(address)
    }
  }
  vi.unstubAllGlobals()
  expect(rows).toHaveLength(3)
})
