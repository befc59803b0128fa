// Looks up the address, subtitles and thumbnails of a title that an external video service hosts.

import { isPlainObject, recordsOf } from '../../../base/schemas/values'
import { fetchJsonWithRetry } from '../../content/fetchJson'
import type { Streams } from '../addresses/platformStream'
import type { StreamTracks } from '../engine/sideLoadedTracks'
import type { StreamSource } from '../engine/streamSource'

/** In order of preference. */
const KINDS = [
  { type: 'application/x-mpegurl', pattern: /mpegurl|\.m3u8(\?|$)/i },
  { type: 'application/dash+xml', pattern: /dash\+xml|\.mpd(\?|$)/i },
  { type: 'video/mp4', pattern: /mp4/i },
]

const withHttps = (address: unknown) => String(address ?? '').replace(/^http:\/\//, 'https://')

/** In the catalogue, a title that an external service hosts has "external" in place of its address. */
export const isExternalFilm = (url: string): boolean => url === 'external'

export async function fetchExternalFilm({ external }: Streams) {
  if (external?.type !== 'brightcove' || !external.api) return undefined
  const headers = (external.headers ?? []) as [string, string][]
  const response = await fetchJsonWithRetry(external.api, { init: { headers } })
  return isPlainObject(response) ? parseExternalFilm(response) : undefined
}

export function parseExternalFilm(response: {
  sources?: unknown
  text_tracks?: unknown
}): Pick<StreamSource, 'url' | 'type' | 'external'> | undefined {
  const sources = recordsOf(response.sources).filter(({ src }) => /^https?:\/\//.test(String(src)))
  for (const { type, pattern } of KINDS) {
    const source = sources.find(one => pattern.test(`${one.type ?? one.container ?? ''} ${one.src}`))
    if (source) return { url: withHttps(source.src), type, external: tracksOf(recordsOf(response.text_tracks)) }
  }
  return undefined
}

function tracksOf(tracks: Record<string, unknown>[]): StreamTracks {
  const textTracksOf = (kind: string) =>
    tracks
      .filter(track => track.kind === kind)
      .map(({ src, label, srclang }) => ({
        url: withHttps(src),
        language: String(label || srclang || ''),
        iso2: String(srclang ?? ''),
      }))
  return {
    thumbnails: withHttps(tracks.find(({ kind }) => kind === 'metadata')?.src),
    external_subtitles: textTracksOf('subtitles'),
    external_closedcaptions: textTracksOf('captions'),
  }
}
