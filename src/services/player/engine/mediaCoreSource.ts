// Converts a `StreamSource` into the source that the media core plays.
import { getPerfFlags } from '../../../base/app/performance/performanceFlags'
import { contentStore } from '../../../base/app/stores/contentStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import { offlineFiles } from '../../../base/host/offline/offlineFiles'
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
    // Previews, reels and trailers have neither side-loaded subtitles nor ads.
    textTracks: adsEnabled || audioMode ? textTracksOf(stream, title) : undefined,
    adTags: adsEnabled && stream.vast !== undefined ? [title?.adTag, stream.vast].flatMap(tag => tag || []) : undefined,
  }
}

/** For a downloaded copy, subtitles that are stored on the device are loaded from there. */
const textTracksOf = (stream: StreamSource, title: PlayerMetadata | undefined): MediaCoreSource['textTracks'] =>
  isOnDevice(stream)
    ? title?.sideLoadedTracks?.map(track => ({ ...track, src: offlineFiles.addressOf(track.src) ?? track.src }))
    : title?.sideLoadedTracks

export const channelProgramSpan = () => programSpanOf(contentStore.getState().channelNav.program)

function programStartOf(contentType: string): MediaCoreSource['timeOrigin'] {
  if (contentType === 'Channels') return followProgramStart()
  if (contentType !== 'CatchupTV' && contentType !== 'Recordings') return undefined
  const span =
    contentType === 'Recordings' ? programSpanOf(contentStore.getState().recordingNav.program) : channelProgramSpan()
  return () => span?.start
}

/** Ignores other channels and earlier programmes, as the navigation state may already name the next title. */
function followProgramStart(): MediaCoreSource['timeOrigin'] {
  const channelId = () => contentStore.getState().channelNav.item?._id
  const initialChannelId = channelId()
  let start = channelProgramSpan()?.start
  return () => {
    const next = channelProgramSpan()?.start
    const isPast = next !== undefined && start !== undefined && next < start
    if (channelId() === initialChannelId && !isPast) start = next
    return start
  }
}

export function mapCmsAbrStrategy(value: unknown, prefersPerformance = getPerfFlags().abrNudge): AbrStrategy {
  if (value === 'high') return 'quality'
  return value === 'low' || prefersPerformance ? 'performance' : 'bandwidth'
}
