// Finds the stream of a title.

import { REQUEST_TIMEOUT_MS } from '../../../base/app/constants'
import { warnOperator } from '../../../base/app/deployment/warnOperator'
import { parseDurationToSeconds } from '../../../base/app/items/duration'
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import { casting } from '../../../base/host/casting'
import { BAD_GATEWAY, isHtmlPage, statusOfFile } from '../../../base/host/responseMeaning'
import { downloadKeyForItem, offlineStreamOf } from '../../downloads/cachedItems'
import { getCatoolaVast } from '../addresses/adTag'
import { getCatchupLiveTVStream, getCatchupTVRecordingStream } from '../addresses/catchup'
import { getDrm } from '../addresses/drm'
import { getStreamParams } from '../addresses/fastParams'
import { addressFields, getOnDemandUrl, getPlatformStreamUrl, resolveTrailerSource } from '../addresses/platformStream'
import { getToken } from '../addresses/streamToken'
import { getStreamTypeCasting } from '../addresses/streamType'
import { isOnDevice, type StreamSource } from '../engine/streamSource'
import { markStartStep } from '../markStartStep'
import { fetchExternalFilm, isExternalFilm } from './externalFilm'
import { isBroadcastType, type PlayableUnit, programSpanOf, type VideoTitle } from './videoTitle'

/** The protection of an episode is that of its series, unless it has its own. */
const protectionOf = ({ item, unit }: VideoTitle) => ({ security: unit.security ?? (item as PlayableUnit).security })

/** The address in the title's record, without a signature. */
const recordedAddressOf = ({ type, unit }: VideoTitle): string =>
  isBroadcastType(type) ? getPlatformStreamUrl(unit) : getOnDemandUrl(unit.streams)

async function addressOf(title: VideoTitle): Promise<string> {
  const { type, item, unit, program, isTrailer, isLiveOnly } = title
  if (isTrailer) return resolveTrailerSource(unit.streams) ?? ''
  const url = recordedAddressOf(title)
  if (!isBroadcastType(type)) return isExternalFilm(url) ? url : getToken(protectionOf(title), url)
  const live = await getToken(protectionOf(title), url, 'live')
  if (!live || !program || isLiveOnly) return live
  return type === 'Channels' ? getCatchupLiveTVStream(item, program, live) : getCatchupTVRecordingStream(program, live)
}

/** Tells the operator if a title that a viewer has started has no address for this device. */
export function warnIfAddressIsMissing(title: VideoTitle): void {
  const { type, item, unit, isTrailer } = title
  if (isTrailer || recordedAddressOf(title)) return
  const fields = addressFields(isBroadcastType(type)).join(' or ')
  warnOperator(`"${unit.name ?? item.name}" (_id ${unit._id}) has no stream for this device, which reads ${fields}`)
}

/** Undefined while casting: the receiver can't read the device's files. */
export const storedCopyOf = ({ type, unit, isTrailer }: VideoTitle) =>
  isTrailer || isBroadcastType(type) || casting.status() ? undefined : offlineStreamOf(downloadKeyForItem(unit))

/** Also used for previews and downloads, because it notifies no partner, unlike `withAds`. */
export async function streamWithoutAds(title: VideoTitle): Promise<StreamSource | undefined> {
  const copy = storedCopyOf(title)
  if (copy) return { ...copy, contentType: title.type, drm: {} }
  const url = await addressOf(title)
  if (!url) return undefined
  const source = isExternalFilm(url)
    ? await fetchExternalFilm(title.unit.streams ?? {})
    : { url, type: getStreamTypeCasting(url) }
  if (!source) return undefined
  const lowLatency = (title.unit.streams as { lowLatencyEnabled?: unknown }).lowLatencyEnabled
  return {
    ...source,
    contentType: title.type,
    lowLatencyMode: title.type === 'Channels' && String(lowLatency) === 'true',
    drm: (!title.isTrailer && getDrm(protectionOf(title))) || {},
  }
}

/** The HTTP status of a title's stream: 404 if no stream was found, or 0 after an error, such as a missing response. */
export async function fetchStreamStatus(title: VideoTitle, hasEnded = false): Promise<number> {
  try {
    const stream = await streamWithoutAds(title)
    return stream?.url ? await fetchSourceStatus(stream, hasEnded) : 404
  } catch {
    return 0
  }
}

/** Rejects without a response. With `hasEnded`, a playlist with an end marker counts as missing. */
export async function fetchSourceStatus(
  { url, type }: Pick<StreamSource, 'url' | 'type'>,
  hasEnded = false,
): Promise<number> {
  const isFile = !type.startsWith('application/')
  // Revalidates cached responses: browsers may store a 410, and would repeat it long after the stream is back.
  const request = (address: string, init: RequestInit) =>
    fetchWithTimeout(address, { cache: 'no-cache', ...init }, REQUEST_TIMEOUT_MS)
  const requestStatus = async (address: string) => {
    const response = await request(address, { method: isFile ? 'HEAD' : 'GET' }).catch(async error => {
      if (!isFile) throw error
      // Without CORS headers the response is unreadable, but counts as success: the video element doesn't need them.
      await request(address, { method: 'HEAD', mode: 'no-cors' })
      return new Response()
    })
    const text = response.ok ? await response.text() : ''
    const status = isHtmlPage(text) ? BAD_GATEWAY : isFile ? statusOfFile(response) : response.status
    return { status, from: response.url, text }
  }
  const { from, ...response } = await requestStatus(url)
  // A multivariant playlist may exist even while the encoder is down, so its first media playlist is checked, too.
  const playlist = /^#EXT-X-STREAM-INF.*\s+^([^#\s]+)/m.exec(response.text)?.[1]
  const { status, text } = playlist ? await requestStatus(new URL(playlist, from).href) : response
  return hasEnded && /^#EXT-X-ENDLIST/m.test(text) ? 404 : status
}

const COUNTED_BY_PARTNERS = ['Channels', 'Movies', 'Series', 'Courses']

/** Call this when the stream really starts: a partner may count the call as a viewing. */
export function withAds(stream: StreamSource, { type, item, unit, program, isTrailer }: VideoTitle): StreamSource {
  if (isTrailer || isOnDevice(stream)) return stream
  const name = unit.name ?? ''
  markStartStep('player_stream_params_acquisition_start')
  const url = COUNTED_BY_PARTNERS.includes(type) ? getStreamParams(stream.url, name, unit._id, type) : stream.url
  markStartStep('player_stream_params_acquisition_end')
  const { start = 0, end = 0 } = programSpanOf(program) ?? {}
  const duration = isBroadcastType(type) ? 0 : parseDurationToSeconds(unit.duration ?? 0) || 0
  const vast = getCatoolaVast(item._id, name, 'genre', start, end, duration)
  markStartStep('player_castoolavast')
  return { ...stream, url, vast }
}
