// The subtitle and thumbnail files that are loaded beside a stream.
import { getCorrectStoragePrefixForFiles } from '../../../base/app/items/storagePrefix'
import type { SideLoadedTrack } from '../media/mediaTypes'

type TextEntry = { url?: string; language?: string; iso2?: string }
export type StreamTracks = {
  thumbnails?: string
  external_subtitles?: readonly TextEntry[]
  external_closedcaptions?: readonly TextEntry[]
}

const encodeSpaces = (url: string): string => url.replaceAll(' ', '%20')

const TRUSTED = /^(https:\/\/|http:\/\/(localhost|127\.0\.0\.1|\[::1\])(:\d+)?\/)/

function usableAddress(fileUrl: string | undefined): string | undefined {
  if (!fileUrl) return undefined
  const address = /^https?:\/\//.test(fileUrl) ? fileUrl : getCorrectStoragePrefixForFiles({ fileUrl })
  return TRUSTED.test(address) ? encodeSpaces(address) : undefined
}

export function buildThumbnailTrack(url: string | undefined): SideLoadedTrack | undefined {
  const src = usableAddress(url)
  return src ? { default: true, src, label: 'thumbnails', kind: 'metadata', format: 'webvtt' } : undefined
}

const buildTextTracks = (entries: readonly TextEntry[] = [], kind: 'subtitles' | 'captions'): SideLoadedTrack[] =>
  entries.flatMap(({ url, language = '', iso2 }) => {
    const src = usableAddress(url)
    const label = language || (kind === 'captions' ? 'Caption' : 'Subtitle')
    return src ? { default: false, src, language, label, kind, format: 'webvtt', srclang: iso2 } : []
  })

/** `external`: the files of the external video service that hosts the title. */
export function buildContentTracks(streams: StreamTracks | undefined, external?: StreamTracks): SideLoadedTrack[] {
  const thumbnails = buildThumbnailTrack(streams?.thumbnails) ?? buildThumbnailTrack(external?.thumbnails)
  const both = [streams, external]
  return [
    ...(thumbnails ? [thumbnails] : []),
    ...both.flatMap(one => buildTextTracks(one?.external_subtitles, 'subtitles')),
    ...both.flatMap(one => buildTextTracks(one?.external_closedcaptions, 'captions')),
  ]
}
