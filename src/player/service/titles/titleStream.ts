// From a title to the stream that the engine is handed.

import { REQUEST_TIMEOUT_MS } from '../../../app/constants'
import { parseDurationToSeconds } from '../../../app/items/duration'
import { fetchWithTimeout } from '../../../app/requests/fetchWithTimeout'
import { downloadKeyForItem, offlineStreamOf } from '../../../downloads/service/cachedItems'
import { casting } from '../../../host/casting'
import { getCatoolaVast } from '../addresses/adTag'
import { getCatchupLiveTVStream, getCatchupTVRecordingStream } from '../addresses/catchup'
import { getDrm } from '../addresses/drm'
import { getStreamParams } from '../addresses/fastParams'
import { getOnDemandUrl, getPlatformStreamUrl, resolveTrailerSource } from '../addresses/platformStream'
import { getToken } from '../addresses/streamToken'
import { getStreamTypeCasting } from '../addresses/streamType'
import { isOnDevice, type StreamSource } from '../engine/streamSource'
import { markStartStep } from '../startMarks'
import { fetchExternalFilm, isExternalFilm } from './externalFilm'
import { isBroadcastType, type PlayableUnit, programSpanOf, type VideoTitle } from './videoTitle'

/** An episode is protected like its series, unless it says otherwise. */
const protectionOf = ({ item, unit }: VideoTitle) => ({ security: unit.security ?? (item as PlayableUnit).security })

async function addressOf(title: VideoTitle): Promise<string> {
  const { type, item, unit, program, isTrailer, isLiveOnly } = title
  if (isTrailer) return resolveTrailerSource(unit.streams) ?? ''
  if (!isBroadcastType(type)) {
    const url = getOnDemandUrl(unit.streams)
    return isExternalFilm(url) ? url : getToken(protectionOf(title), url)
  }
  const live = await getToken(protectionOf(title), getPlatformStreamUrl(unit), 'live')
  if (!live || !program || isLiveOnly) return live
  return type === 'Channels' ? getCatchupLiveTVStream(item, program, live) : getCatchupTVRecordingStream(program, live)
}

/** What the device holds of a title. Another screen can't read it. */
export const storedCopyOf = ({ type, unit, isTrailer }: VideoTitle) =>
  isTrailer || isBroadcastType(type) || casting.status() ? undefined : offlineStreamOf(downloadKeyForItem(unit))

/**
 * What the device holds plays from there, whatever the connection. Nobody is told of it, so it may be asked for ahead.
 * Nothing for a title without an address.
 */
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

/**
 * What its host answers at the moment; 0 for silence. A list of playlists is there even while the encoder is away, and,
 * after `hasEnded`, a playlist that the encoder still holds closed isn't.
 */
export async function fetchStreamStatus(title: VideoTitle, hasEnded = false): Promise<number> {
  try {
    const { url, type } = (await streamWithoutAds(title)) ?? {}
    if (!url) return 404
    const isFile = type?.startsWith('video/')
    const request = (address: string, how: RequestInit) => fetchWithTimeout(address, how, REQUEST_TIMEOUT_MS)
    const ask = async (address: string) => {
      const answer = await request(address, { method: isFile ? 'HEAD' : 'GET' }).catch(async error => {
        if (!isFile) throw error
        // It also plays from a host that lets no page read its answers.
        await request(address, { method: 'HEAD', mode: 'no-cors' })
        return new Response()
      })
      return { status: answer.status, from: answer.url, text: answer.ok ? await answer.text() : '' }
    }
    const { from, ...answer } = await ask(url)
    const playlist = /^#EXT-X-STREAM-INF.*\s+^([^#\s]+)/m.exec(answer.text)?.[1]
    const { status, text } = playlist ? await ask(new URL(playlist, from).href) : answer
    return hasEnded && /^#EXT-X-ENDLIST/m.test(text) ? 404 : status
  } catch {
    return 0
  }
}

const COUNTED_BY_PARTNERS = ['Channels', 'Movies', 'Series', 'Courses']

/** For a start that really happens: a partner may count it, and an ad may be due. */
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
