// Podcasts and news as other publishers send them, with their moods: one answers only the operator's proxy, one nobody.

import { DATA_FOLDER, readFileInFolder } from '../files'
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { mimeTypeOf, textResponse } from '../http'
import { CLIPS_FOLDER } from '../media/segments'
import { tuneFile } from '../media/sound'

const DAY_MS = 86_400_000

/** The same server by its other name, which is another origin for a browser. */
const elsewhere = (origin: string) =>
  origin.includes('//localhost') ? origin.replace('localhost', '127.0.0.1') : origin.replace('127.0.0.1', 'localhost')

/** `{day -3}` is three days ago as RSS writes it, `{date -3}` as Atom does. */
function filledIn(text: string, origin: string): string {
  const at = (days: string) => new Date(Date.now() + Number(days) * DAY_MS)
  return text
    .replaceAll('{origin}', origin)
    .replaceAll('{elsewhere}', elsewhere(origin))
    .replace(/\{day (-[\d.]+)\}/g, (_, days) => at(days).toUTCString())
    .replace(/\{date (-[\d.]+)\}/g, (_, days) => at(days).toISOString())
}

async function feed({ origin, isProxied }: DemoRequest, name = ''): Promise<DemoResponse | undefined> {
  if (name === 'fe4' && !isProxied) return undefined
  if (name === 'fe5') return textResponse(410, 'Gone')
  const text = await readFileInFolder(DATA_FOLDER, `feeds/${name}.xml`)
  const type = mimeTypeOf(name === 'fe6' ? '.html' : '.xml')
  return text && { type, headers: { 'Cache-Control': 'no-store' }, body: filledIn(text.toString(), origin) }
}

export const feedRoutes: DemoRoute[] = [
  { path: /^\/feeds\/(\w+)\.xml$/, answer: feed },
  {
    path: /^\/feeds\/video\/([a-z]+)\.mp4$/,
    async answer(_, clip) {
      const body = await readFileInFolder(CLIPS_FOLDER, `${clip}.mp4`)
      return body && { type: mimeTypeOf('.mp4'), body }
    },
  },
  {
    // Its server has never heard of other pages that read it.
    path: /^\/feeds\/sound\/(\d{1,4})\/[\w-]+\.mp3$/,
    async answer(_, seconds) {
      const sound = await tuneFile('hush', Number(seconds))
      return sound && { ...sound, isForOwnPages: true }
    },
  },
]
