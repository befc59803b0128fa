// Playback state that engines, controls and overlays share.
import { debugSwitches } from '../deployment/debugSwitches'
import { Event } from '../event'
import { createStore } from './createStore'

type TrackStyle = {
  backgroundColor: string
  fontColor: string
  fontSize: string
  fontFamily: string
  edgeStyle: string
}

type TrailerScreenSource = {
  url: string
  data?: unknown
  screenName?: string
  styling?: unknown
}

export type AdBreakProgress = {
  /** How many advertisements of the break have begun. */
  adPosition?: number
  totalAds?: number
  /** The length of the current advertisement, and the position in it, in seconds. */
  duration?: number
  currentTime?: number
  skippable?: boolean
}

type PlayerState = {
  showControls: boolean
  pausedIntentionally: boolean
  leavePromptOpen: boolean
  isScrubbing: boolean
  thumbnailsVisible: boolean
  adsPlaying: boolean
  adBreak: AdBreakProgress | null
  // In seconds.
  duration: number
  seekPosition: number | null
  seekingEnabled: boolean
  playerIsLongSeeking: boolean
  // How many seconds of the current programme have been broadcast. If this is null, the current time is used instead.
  liveEdgeSec: number | null
  aspectRatio: string
  trackStyle: TrackStyle
  drm: Record<string, unknown> | undefined
  // Details of the current playback, which bug reports contain.
  reportData: Record<string, unknown> | null
  debugMode: boolean
  trailerScreenSource: TrailerScreenSource | null
  // The subtitle style for profiles without settings of their own.
  defaultTrackStyle: TrackStyle
  // Removes the settings and the data of the previous viewer.
  forgetViewer(): void
  setTrailerScreenSource(source: TrailerScreenSource | null): void
  setForcedSeekPosition(position: number | null): void
  setReportData(entries: Record<string, unknown> | null): void
}

const TRACK_STYLE: TrackStyle = {
  backgroundColor: '#00000060',
  fontColor: '#ffffff',
  fontSize: '100%',
  fontFamily: 'monospace',
  edgeStyle: 'none',
}

export const playerStore = createStore<PlayerState>(set => ({
  showControls: false,
  pausedIntentionally: false,
  leavePromptOpen: false,
  isScrubbing: false,
  thumbnailsVisible: false,
  adsPlaying: false,
  adBreak: null,
  duration: 0,
  seekPosition: null,
  seekingEnabled: false,
  playerIsLongSeeking: false,
  liveEdgeSec: null,
  aspectRatio: 'Contain',
  trackStyle: TRACK_STYLE,
  defaultTrackStyle: TRACK_STYLE,
  drm: undefined,
  reportData: null,
  debugMode: Boolean(debugSwitches().startTimes),
  trailerScreenSource: null,

  forgetViewer: () =>
    set(({ defaultTrackStyle }) => ({
      aspectRatio: 'Contain',
      trackStyle: defaultTrackStyle,
      drm: undefined,
      reportData: null,
      trailerScreenSource: null,
    })),
  setTrailerScreenSource: trailerScreenSource => set({ trailerScreenSource }),
  setForcedSeekPosition: position => {
    set({ seekPosition: position })
    if (position !== null) Event.emit('onSeekPositionUpdate', position)
  },
  setReportData: entries => set(state => ({ reportData: entries && { ...state.reportData, ...entries } })),
}))

export const usePlayerStore = playerStore
