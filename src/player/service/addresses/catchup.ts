// The addresses of a channel's past programmes, made from that of its live stream.
import { serviceTimeSeconds } from '../../../app/clocks/serviceClock'

type Program = { s?: unknown; e?: unknown }

const MANIFESTS = ['index.m3u8', 'video.m3u8', 'mono.m3u8', 'index.mpd', 'Manifest.mpd']

/** A stream this short has no whole segments yet, and nothing to play. */
const LEAST_SECONDS = 30

const renamed = (url: string, rename: (stem: string, ending: string) => string) =>
  MANIFESTS.reduce((address, name) => address.replace(name, rename(...(name.split('.') as [string, string]))), url)

export const withParameter = (url: string, pair: string): string => `${url}${url.includes('?') ? '&' : '?'}${pair}`

/** From the programme's start until now, so that the viewer can pause and go back. */
export function getCatchupLiveTVStream(
  channel: { interactivetv?: { pausetv_enabled?: unknown } },
  program: Program | null | undefined,
  url: string,
): string {
  if (!program || !channel.interactivetv?.pausetv_enabled) return url
  const hasJustBegun = serviceTimeSeconds() - Number(program.s) < LEAST_SECONDS
  const start = hasJustBegun ? Number(program.s) - LEAST_SECONDS : program.s
  return renamed(url, (stem, ending) => `${ending === 'mpd' ? 'index' : stem}-${start}-now.${ending}`)
}

export function getCatchupTVRecordingStream({ s, e }: Program, url: string): string {
  const archive = renamed(url, (_, ending) => `index-${s}-${Number(e) - Number(s)}.${ending}`)
  return withParameter(archive, 'ignore_gaps=true')
}
