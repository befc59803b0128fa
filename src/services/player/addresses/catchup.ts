// Derives the addresses of a channel's current and past programmes from that of its live stream.
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'

type Program = { s?: unknown; e?: unknown }

const MANIFESTS = ['index.m3u8', 'video.m3u8', 'mono.m3u8', 'index.mpd', 'Manifest.mpd']

/** A shorter stream might lack a complete segment, and then wouldn't play. */
const MIN_STREAM_SECONDS = 30

const replaceManifestName = (url: string, rename: (stem: string, ending: string) => string) =>
  MANIFESTS.reduce((address, name) => address.replace(name, rename(...(name.split('.') as [string, string]))), url)

export const withQueryParameter = (url: string, pair: string): string => `${url}${url.includes('?') ? '&' : '?'}${pair}`

/** Returns the address of a stream that the viewer can pause and rewind, or `url` if there is none. */
export function getCatchupLiveTVStream(
  channel: { interactivetv?: { pausetv_enabled?: unknown } },
  program: Program | null | undefined,
  url: string,
): string {
  if (!program || !channel.interactivetv?.pausetv_enabled) return url
  const hasJustBegun = serviceTimeSeconds() - Number(program.s) < MIN_STREAM_SECONDS
  const start = hasJustBegun ? Number(program.s) - MIN_STREAM_SECONDS : program.s
  return replaceManifestName(url, (stem, ending) => `${ending === 'mpd' ? 'index' : stem}-${start}-now.${ending}`)
}

/** The stream of a whole programme, in catch-up or as a recording. */
export function getCatchupTVRecordingStream({ s, e }: Program, url: string): string {
  const archive = replaceManifestName(url, (_, ending) => `index-${s}-${Number(e) - Number(s)}.${ending}`)
  return withQueryParameter(archive, 'ignore_gaps=true')
}
