// A film that another host plays: its address, subtitles and thumbnails are looked up when it starts.
import { fetchJsonWithRetry } from '../../../content/fetchJson'
import { isPlainObject, recordsOf } from '../../../schemas/values'
import type { Streams } from '../addresses/platformStream'
import type { StreamTracks } from '../engine/sideLoadedTracks'
import type { StreamSource } from '../engine/streamSource'

/** By preference. */
const KINDS = [
  { type: 'application/x-mpegurl', pattern: /mpegurl|\.m3u8(\?|$)/i },
  { type: 'application/dash+xml', pattern: /dash\+xml|\.mpd(\?|$)/i },
  { type: 'video/mp4', pattern: /mp4/i },
]

const secure = (address: unknown) => String(address ?? '').replace(/^http:\/\//, 'https://')

/** What stands in the place of the address of such a film. */
export const isExternalFilm = (url: string): boolean => url === 'external'

export async function fetchExternalFilm({ external }: Streams) {
  if (external?.type !== 'brightcove' || !external.api) return undefined
  const headers = (external.headers ?? []) as [string, string][]
  const answer = await fetchJsonWithRetry(external.api, { init: { headers } })
  return isPlainObject(answer) ? parseExternalFilm(answer) : undefined
}

export function parseExternalFilm(answer: {
  sources?: unknown
  text_tracks?: unknown
}): Pick<StreamSource, 'url' | 'type' | 'external'> | undefined {
  const sources = recordsOf(answer.sources).filter(({ src }) => /^https?:\/\//.test(String(src)))
  for (const { type, pattern } of KINDS) {
    const source = sources.find(one => pattern.test(`${one.type ?? one.container ?? ''} ${one.src}`))
    if (source) return { url: secure(source.src), type, external: tracksOf(recordsOf(answer.text_tracks)) }
  }
  return undefined
}

function tracksOf(tracks: Record<string, unknown>[]): StreamTracks {
  const texts = (kind: string) =>
    tracks
      .filter(track => track.kind === kind)
      .map(({ src, label, srclang }) => ({
        url: secure(src),
        language: String(label || srclang || ''),
        iso2: String(srclang ?? ''),
      }))
  return {
    thumbnails: secure(tracks.find(({ kind }) => kind === 'metadata')?.src),
    external_subtitles: texts('subtitles'),
    external_closedcaptions: texts('captions'),
  }
}
