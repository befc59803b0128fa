// What engines, controls and overlays share while something plays. Position and progress travel on the event bus.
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

type PlayerState = {
  showControls: boolean
  preventControlsFromHiding: boolean
  pausedIntentionally: boolean
  leavePromptOpen: boolean
  scrubberIsFocus: boolean
  isScrubbing: boolean
  thumbnailsVisible: boolean
  adsPlaying: boolean
  adBreak: Record<string, unknown> | null
  isTrailerMuted: boolean
  // Seconds, as are the positions below.
  duration: number
  seekPosition: number | null
  forcedSeekPosition: number | null
  seekPercentage: number
  seekingEnabled: boolean
  playerIsLongSeeking: boolean
  // When the current video, or audio, started to play: milliseconds since the epoch.
  watchTime: number
  audioWatchTime: number
  // Seconds after the start of the programme on air; null when the live edge is the clock.
  liveEdgeSec: number | null
  pdtLiveEdgeEnabled: boolean
  aspectRatio: string
  trackStyle: TrackStyle
  drm: Record<string, unknown> | undefined
  // What a bug report tells about the current playback.
  reportData: Record<string, unknown> | null
  debugMode: boolean
  trailerScreenSource: TrailerScreenSource | null
  setWatchTime(time: number): void
  setAudioWatchTime(time: number): void
  setTrailerScreenSource(source: TrailerScreenSource | null): void
  setForcedSeekPosition(position: number | null): void
  setReportData(entries: Record<string, unknown> | null): void
}

export const playerStore = createStore<PlayerState>(set => ({
  showControls: false,
  preventControlsFromHiding: false,
  pausedIntentionally: false,
  leavePromptOpen: false,
  scrubberIsFocus: false,
  isScrubbing: false,
  thumbnailsVisible: false,
  adsPlaying: false,
  adBreak: null,
  isTrailerMuted: false,
  duration: 0,
  seekPosition: null,
  forcedSeekPosition: null,
  seekPercentage: 0,
  seekingEnabled: false,
  playerIsLongSeeking: false,
  watchTime: 0,
  audioWatchTime: 0,
  liveEdgeSec: null,
  pdtLiveEdgeEnabled: true,
  aspectRatio: 'Contain',
  trackStyle: {
    backgroundColor: '#00000060',
    fontColor: '#ffffff',
    fontSize: '100%',
    fontFamily: 'monospace',
    edgeStyle: 'none',
  },
  drm: undefined,
  reportData: null,
  debugMode: false,
  trailerScreenSource: null,

  setWatchTime: watchTime => set({ watchTime }),
  setAudioWatchTime: audioWatchTime => set({ audioWatchTime }),
  setTrailerScreenSource: trailerScreenSource => set({ trailerScreenSource }),
  setForcedSeekPosition: position => {
    set({ forcedSeekPosition: position, seekPosition: position })
    if (position !== null) Event.emit('onSeekPositionUpdate', position)
  },
  setReportData: entries => set(state => ({ reportData: entries && { ...state.reportData, ...entries } })),
}))

export const usePlayerStore = playerStore
