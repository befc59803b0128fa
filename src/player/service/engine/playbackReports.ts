// What the operator is told of a viewing and of its failure, and what a bug report may know.

import { isLiveType } from '../../../app/items/contentTypes'
import { playerStore } from '../../../app/stores/playerStore'
import { measureStay } from '../../../diagnostics/service/reports/measureStay'
import { ErrorType } from '../../../diagnostics/service/reports/names'
import { Reporting } from '../../../diagnostics/service/reports/Reporting'
import { withoutSecrets } from '../../../diagnostics/service/withoutSecrets'
import type { MediaError, MediaSource } from '../media/mediaTypes'
import type { PlayerEngine } from './engineFace'
import type { PlayerContentInfo, PlayerMetadata } from './metadata'
import type { PlayerHandle } from './playerHandle'
import type { StreamSource } from './streamSource'

/** The returned function ends the viewing, and reports it if it was longer than `shortest` seconds. */
export function startViewing(
  handle: Pick<PlayerHandle, 'currentTime' | 'duration'>,
  stream: StreamSource,
  content: PlayerContentInfo,
  shortest: number,
): () => void {
  return measureStay(duration => {
    if (duration <= shortest) return
    const whole = (seconds: number) => (playerStore.getState().adsPlaying ? undefined : Math.floor(seconds))
    const { contentType } = stream
    Reporting.sendReport('watched', {
      duration,
      content,
      position: whole(handle.currentTime),
      total: whole(handle.duration) || undefined,
      isLive: isLiveType(contentType),
    })
  })
}

export const reportPlayerError = (
  content: PlayerContentInfo,
  { errorCode, errorMessage }: MediaError,
  prefix = 'error - ',
): void =>
  Reporting.sendReport('error', {
    errorType: ErrorType.PLAYER_ERROR,
    content,
    error: `${prefix}${errorCode} - ${errorMessage}`,
  })

/** Without what would get a licence or the stream itself. */
export function writeReportData(
  engine: PlayerEngine,
  stream: StreamSource,
  source: MediaSource,
  title: PlayerMetadata | undefined,
): void {
  const { contentProtection: _protection, timeOrigin: _origin, ...assignedSource } = source
  const { drm: _drm, metadata: _metadata, ...streamConfig } = stream
  const data = withoutSecrets({
    engine,
    assignedSource,
    streamConfig,
    content: title?.content ?? null,
    originalStreams: title?.originalStreams,
  })
  playerStore.getState().setReportData(data ?? null)
}
