// Reports viewings and playback errors to the operator, and provides the player's data for bug reports.

import { isLiveType } from '../../../base/app/items/contentTypes'
import { playerStore } from '../../../base/app/stores/playerStore'
import { onAppState, onPageHide } from '../../../base/host/appState'
import { redactSecrets } from '../../diagnostics/redactSecrets'
import { newReportKey, removeReport } from '../../diagnostics/reports/outbox'
import { Reporting, type WatchReport } from '../../diagnostics/reports/Reporting'
import { ErrorType } from '../../diagnostics/reports/reportTypes'
import type { MediaCoreError, MediaCoreSource } from '../media/mediaTypes'
import type { PlayerEngine } from './engineAdapter'
import type { PlayerContentInfo, PlayerMetadata } from './metadata'
import type { PlayerHandle } from './playerHandle'
import type { StreamSource } from './streamSource'
import { type TrackedPlayer, trackWatchTime } from './watchTime'

/** The playing time between saves of a viewing, in case the application ends without any event. */
const SAVE_INTERVAL_SECONDS = 10

/** Reports how long a stream really played, ads included. */
export function reportWatchTime(
  handle: TrackedPlayer & Pick<PlayerHandle, 'duration'>,
  { contentType }: Pick<StreamSource, 'contentType'>,
  content: PlayerContentInfo,
  minSeconds: number,
): () => void {
  const isLive = isLiveType(contentType)
  const key = newReportKey()
  let seconds = 0
  let savedSeconds = 0
  let nextSaveAt = SAVE_INTERVAL_SECONDS
  let reached: Pick<WatchReport, 'position' | 'total'> = {}

  function onPlayed(more: number, position?: number): void {
    seconds += more
    reached =
      position === undefined ? {} : { position: Math.floor(position), total: Math.floor(handle.duration) || undefined }
    if (seconds >= nextSaveAt) save()
  }
  /** Undefined if the viewing is too short for a report. */
  function collectViewing(): WatchReport | undefined {
    // If the saved report is gone, another tab has probably sent it, so its seconds don't count again.
    if (savedSeconds > 0 && !removeReport(key)) seconds -= savedSeconds
    savedSeconds = 0
    const duration = Math.round(seconds)
    return duration > minSeconds ? { duration, content, ...reached, isLive } : undefined
  }
  function save(): void {
    const viewing = collectViewing()
    if (viewing && Reporting.saveWatchReport(key, viewing)) savedSeconds = seconds
    nextSaveAt = seconds + SAVE_INTERVAL_SECONDS
  }
  function report(closing?: Pick<WatchReport, 'isClosing'>): void {
    const viewing = collectViewing()
    seconds = 0
    nextSaveAt = SAVE_INTERVAL_SECONDS
    if (viewing) Reporting.sendReport('watched', { ...viewing, ...closing })
  }

  const cleanups = [
    trackWatchTime(handle, onPlayed, () => isLive || report()),
    onAppState(state => state === 'background' && save()),
    onPageHide(() => report({ isClosing: true })),
  ]
  return () => {
    for (const cleanup of cleanups) cleanup()
    report()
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

/** Writes data about playback to the player store, without secrets. */
export function saveBugReportData(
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
