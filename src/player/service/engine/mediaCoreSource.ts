// From what a screen hands over to what the media core plays.
import { getPerfFlags } from '../../../app/performance/performanceFlags'
import { contentStore } from '../../../app/stores/contentStore'
import { playerStore } from '../../../app/stores/playerStore'
import { offlineFiles } from '../../../host/offline/offlineFiles'
import type { AbrStrategy, MediaCoreSource } from '../media/mediaTypes'
import { programSpanOf } from '../titles/videoTitle'
import { contentProtectionOf } from './contentProtection'
import type { PlayerMetadata } from './metadata'
import { isOnDevice, type StreamSource } from './streamSource'

export type SourceOptions = { adsEnabled?: boolean; audioMode?: boolean; isolated?: boolean }

export function mediaCoreSourceOf(
  stream: StreamSource,
  title: PlayerMetadata | undefined,
  options: SourceOptions,
): MediaCoreSource {
  const { adsEnabled, audioMode, isolated } = options
  return {
    url: stream.url,
    type: stream.type,
    startAt: stream.progress,
    timeOrigin: isolated ? undefined : programStartOf(stream.contentType),
    lowLatency: stream.lowLatencyMode,
    contentProtection: contentProtectionOf(stream.drm ?? playerStore.getState().drm),
    // Previews and trailers have neither.
    textTracks: adsEnabled || audioMode ? textTracksOf(stream, title) : undefined,
    adTags: adsEnabled && stream.vast !== undefined ? [title?.adTag, stream.vast].flatMap(tag => tag || []) : undefined,
  }
}

/** Those of a copy lie beside it on the device, where no network is needed, nor one that leads nowhere. */
const textTracksOf = (stream: StreamSource, title: PlayerMetadata | undefined): MediaCoreSource['textTracks'] =>
  isOnDevice(stream)
    ? title?.sideLoadedTracks?.map(track => ({ ...track, src: offlineFiles.addressOf(track.src) ?? track.src }))
    : title?.sideLoadedTracks

export const tunedProgramSpan = () => programSpanOf(contentStore.getState().channelNav.program)

/** A channel goes on from programme to programme; catch-up and a recording are one programme. */
function programStartOf(contentType: string): MediaCoreSource['timeOrigin'] {
  if (contentType === 'Channels') return followProgramStart()
  if (contentType !== 'CatchupTV' && contentType !== 'Recordings') return undefined
  const span =
    contentType === 'Recordings' ? programSpanOf(contentStore.getState().recordingNav.program) : tunedProgramSpan()
  return () => span?.start
}

/** When the viewing is reported, the navigation state names the next channel already, or a past programme of this one. */
function followProgramStart(): MediaCoreSource['timeOrigin'] {
  const channelId = () => contentStore.getState().channelNav.item?._id
  const own = channelId()
  let start = tunedProgramSpan()?.start
  return () => {
    const next = tunedProgramSpan()?.start
    const isPast = next !== undefined && start !== undefined && next < start
    if (channelId() === own && !isPast) start = next
    return start
  }
}

export function mapCmsAbrStrategy(value: unknown, nudge = getPerfFlags().abrNudge): AbrStrategy {
  if (value === 'high') return 'quality'
  return value === 'low' || nudge ? 'performance' : 'bandwidth'
}
