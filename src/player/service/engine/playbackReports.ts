// What the operator is told of a viewing and of its failure, and what a bug report may know.

import { isLiveType } from '../../../app/items/contentTypes'
import { playerStore } from '../../../app/stores/playerStore'
import { redactSecrets } from '../../../diagnostics/service/redactSecrets'
import { Reporting, type ViewingReport } from '../../../diagnostics/service/reports/Reporting'
import { newReportKey, removeReport } from '../../../diagnostics/service/reports/reportOutbox'
import { ErrorType } from '../../../diagnostics/service/reports/reportTypes'
import { onAppState, onPageHide } from '../../../host/appState'
import type { MediaCoreError, MediaCoreSource } from '../media/mediaTypes'
import type { PlayerEngine } from './engineAdapter'
import type { PlayerContentInfo, PlayerMetadata } from './metadata'
import type { PlayerHandle } from './playerHandle'
import type { StreamSource } from './streamSource'
import { type TrackedPlayer, trackWatchTime } from './watchTime'

/** So much may be lost where the application ends without a word. */
const KEPT_EVERY_SECONDS = 10

/**
 * Reports the time in which picture or sound ran, ads included, if that was more than `shortest` seconds: when the
 * returned function ends the viewing, or the page closes. What plays again after its end is another viewing.
 */
export function reportWatchTime(
  handle: TrackedPlayer & Pick<PlayerHandle, 'duration'>,
  { contentType }: Pick<StreamSource, 'contentType'>,
  content: PlayerContentInfo,
  shortest: number,
): () => void {
  const isLive = isLiveType(contentType)
  const key = newReportKey()
  let seconds = 0
  let kept = 0
  let keepAt = KEPT_EVERY_SECONDS
  let reached: Pick<ViewingReport, 'position' | 'total'> = {}

  function onRun(more: number, place?: number): void {
    seconds += more
    reached =
      place === undefined ? {} : { position: Math.floor(place), total: Math.floor(handle.duration) || undefined }
    if (seconds >= keepAt) keep()
  }
  /** Nothing for a viewing that was too short. */
  function takeStock(): ViewingReport | undefined {
    // A tab that was opened meanwhile has told what it found on the device.
    if (kept > 0 && !removeReport(key)) seconds -= kept
    kept = 0
    const duration = Math.round(seconds)
    return duration > shortest ? { duration, content, ...reached, isLive } : undefined
  }
  function keep(): void {
    const viewing = takeStock()
    if (viewing && Reporting.saveViewing(key, viewing)) kept = seconds
    keepAt = seconds + KEPT_EVERY_SECONDS
  }
  function tell(closing?: Pick<ViewingReport, 'isClosing'>): void {
    const viewing = takeStock()
    seconds = 0
    keepAt = KEPT_EVERY_SECONDS
    if (viewing) Reporting.sendReport('watched', { ...viewing, ...closing })
  }

  const ends = [
    trackWatchTime(handle, onRun, () => isLive || tell()),
    onAppState(state => state === 'background' && keep()),
    onPageHide(() => tell({ isClosing: true })),
  ]
  return () => {
    for (const end of ends) end()
    tell()
  }
}

export const reportPlayerError = (
  content: PlayerContentInfo,
  { errorCode, errorMessage }: MediaCoreError,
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
  source: MediaCoreSource,
  title: PlayerMetadata | undefined,
): void {
  const { contentProtection: _protection, timeOrigin: _origin, ...assignedSource } = source
  const { drm: _drm, metadata: _metadata, ...streamConfig } = stream
  const data = redactSecrets({
    engine,
    assignedSource,
    streamConfig,
    content: title?.content ?? null,
    originalStreams: title?.originalStreams,
  })
  playerStore.getState().setReportData(data ?? null)
}
