// Podcast and news feeds of external publishers. Some are faulty on purpose.

import { DATA_FOLDER, readFileInFolder } from '../files'
import type { DemoRequest, DemoResponse, DemoRoute } from '../http'
import { mimeTypeOf, textResponse } from '../http'
import { tuneFile } from '../media/audio'
import { CLIPS_FOLDER } from '../media/segments'

const DAY_MS = 86_400_000

/** This server under its other host name, which browsers treat as another origin. */
const otherOrigin = (origin: string) =>
  origin.includes('//localhost') ? origin.replace('localhost', '127.0.0.1') : origin.replace('127.0.0.1', 'localhost')

/** `{day -3}` becomes the date three days ago in the format of RSS, `{date -3}` in that of Atom. */
function replacePlaceholders(text: string, origin: string): string {
  const at = (days: string) => new Date(Date.now() + Number(days) * DAY_MS)
  return text
    .replaceAll('{origin}', origin)
    .replaceAll('{elsewhere}', otherOrigin(origin))
    .replace(/\{day (-[\d.]+)\}/g, (_, days) => at(days).toUTCString())
    .replace(/\{date (-[\d.]+)\}/g, (_, days) => at(days).toISOString())
}

async function feed({ origin, isProxied }: DemoRequest, name = ''): Promise<DemoResponse | undefined> {
  if (name === 'fe4' && !isProxied) return undefined
  if (name === 'fe5') return textResponse(410, 'Gone')
  const text = await readFileInFolder(DATA_FOLDER, `feeds/${name}.xml`)
  const type = mimeTypeOf(name === 'fe6' ? '.html' : '.xml')
  return text && { type, headers: { 'Cache-Control': 'no-store' }, body: replacePlaceholders(text.toString(), origin) }
}

export const feedRoutes: DemoRoute[] = [
  { path: /^\/feeds\/(\w+)\.xml$/, respond: feed },
  {
    path: /^\/feeds\/video\/([a-z]+)\.mp4$/,
    async respond(_, clip) {
      const body = await readFileInFolder(CLIPS_FOLDER, `${clip}.mp4`)
      return body && { type: mimeTypeOf('.mp4'), body }
    },
  },
  {
    // Sent without CORS headers, like the audio files of many publishers.
    path: /^\/feeds\/sound\/(\d{1,4})\/[\w-]+\.mp3$/,
    async respond(_, seconds) {
      const response = await tuneFile('hush', Number(seconds))
      return response && { ...response, isSameOriginOnly: true }
    },
  },
]
