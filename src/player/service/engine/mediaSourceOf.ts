// From what a screen hands over to what the media core plays.
import { getPerfFlags } from '../../../app/performance/performanceFlags'
import { contentStore } from '../../../app/stores/contentStore'
import { playerStore } from '../../../app/stores/playerStore'
import { keptFiles } from '../../../host/offline/keptFiles'
import type { AbrStrategy, MediaSource } from '../media/mediaTypes'
import { spanOf } from '../titles/videoTitle'
import { contentProtectionOf } from './contentProtection'
import type { PlayerMetadata } from './metadata'
import { isOnDevice, type StreamSource } from './streamSource'

export type SourceOptions = { adsEnabled?: boolean; audioMode?: boolean; isolated?: boolean }

export function mediaSourceOf(
  stream: StreamSource,
  title: PlayerMetadata | undefined,
  options: SourceOptions,
): MediaSource {
  const { adsEnabled, audioMode, isolated } = options
  return {
    url: stream.url,
    type: stream.type,
    startAt: stream.progress,
    timeOrigin: isolated ? undefined : programmeStartOf(stream.contentType),
    lowLatency: stream.lowLatencyMode,
    contentProtection: contentProtectionOf(stream.drm ?? playerStore.getState().drm),
    // Previews and trailers have neither.
    textTracks: adsEnabled || audioMode ? textTracksOf(stream, title) : undefined,
    adTags: adsEnabled && stream.vast !== undefined ? [title?.adTag, stream.vast].flatMap(tag => tag || []) : undefined,
  }
}

/** Those of a copy lie beside it on the device, where no network is needed, nor one that leads nowhere. */
const textTracksOf = (stream: StreamSource, title: PlayerMetadata | undefined): MediaSource['textTracks'] =>
  isOnDevice(stream)
    ? title?.sideLoadedTracks?.map(track => ({ ...track, src: keptFiles.addressOf(track.src) ?? track.src }))
    : title?.sideLoadedTracks

export const tunedProgramme = () => spanOf(contentStore.getState().channelNav.program)

/** A channel goes on from programme to programme; catch-up and a recording are one programme. */
function programmeStartOf(contentType: string): MediaSource['timeOrigin'] {
  if (contentType === 'Channels') return followProgrammeStart()
  if (contentType !== 'CatchupTV' && contentType !== 'Recordings') return undefined
  const span = contentType === 'Recordings' ? spanOf(contentStore.getState().recordingNav.program) : tunedProgramme()
  return () => span?.start
}

/** When the viewing is reported, the navigation state names the next channel already, or a past programme of this one. */
function followProgrammeStart(): MediaSource['timeOrigin'] {
  const channelId = () => contentStore.getState().channelNav.item?._id
  const own = channelId()
  let start = tunedProgramme()?.start
  return () => {
    const next = tunedProgramme()?.start
    const isPast = next !== undefined && start !== undefined && next < start
    if (channelId() === own && !isPast) start = next
    return start
  }
}

export function mapCmsAbrStrategy(value: unknown, nudge = getPerfFlags().abrNudge): AbrStrategy {
  if (value === 'high') return 'quality'
  return value === 'low' || nudge ? 'performance' : 'bandwidth'
}
