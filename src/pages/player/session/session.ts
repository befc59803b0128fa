// The state of one open video player.
import type { RefObject } from 'react'
import { LONGEST_TIMER_MS } from '../../../base/app/constants'
import { isPWA } from '../../../base/app/device/platform'
import { isLiveType } from '../../../base/app/items/contentTypes'
import { createStore, type Store } from '../../../base/app/stores/createStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import { isFullScreen } from '../../../base/host/window/windowSize'
import type { EpgProgram } from '../../../base/schemas/epg'
import type { Gate } from '../../../services/commerce/gateSequence'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import type { PlayerError } from '../../../services/player/engine/playerProps'
import type { StreamSource } from '../../../services/player/engine/streamSource'
import { createChannelHistory } from '../../../services/player/titles/channelHistory'
import type { SkippableSection } from '../../../services/player/titles/skippableSections'
import type { VideoTitle, VideoType } from '../../../services/player/titles/videoTitle'
import { NO_LEVEL } from '../../../services/profiles/parentalLock'
import { type ControlsVisibility, createControlsVisibility } from './controlsVisibility'
import type { StartTimings } from './startTimings'

export type Panel = 'miniList' | 'channels' | 'settings' | 'textSizing' | 'parental' | 'payPerView' | 'upsell'

type SessionState = {
  title?: VideoTitle
  /** The gate that stops playback. */
  gate?: Gate
  stream?: StreamSource
  /** Playback has begun or waits for a press of Play. */
  isPlayerReady: boolean
  /** The engine is buffering. */
  loading: boolean
  /** Playback is paused, whether by the viewer or not. */
  isPaused: boolean
  error?: PlayerError
  panel?: Panel
  /** The focus key of the button that leads to the panel. */
  panelOpener?: string
  /** The focus key of the button that should get the focus when the controls appear. */
  firstFocusKey?: string
  prepareNextEpisode: boolean
  /** The offset from the current channel to the one on the zapper's card. */
  zapperIndex?: number
  /** The channel number that is being typed. */
  osdNumber?: number
  /** The skippable section at the current position. */
  skipSegment?: SkippableSection
  /** The player asks whether anybody is still watching. */
  showsSleepPrompt?: boolean
  /** For developers: how long the steps of the start took. */
  startTimings?: StartTimings
  measuredSince?: number
}

/** A title that is being watched, including its retries. */
type Viewing = {
  /** The viewer wants the title from its beginning. */
  readonly startsFromBeginning: boolean
  /** Makes the navigation state name this title again. */
  restoreNavState?: () => void
  /**
   * What has passed its gates: a programme (by its start), a title that isn't live (`true`), or a live stream without a
   * programme (`false`).
   */
  admitted?: EpgProgram['s'] | boolean
  hasPlayed?: boolean
  hasPlayedBeforeCredits?: boolean
  /** The ad tag, which a retry uses again, or `null` if no ad is due any more. */
  vast?: string | null
  savedPosition?: number
  /** Where a channel continues that was interrupted behind the live edge, as the Unix time of its broadcast. */
  broadcastTime?: number
  /** How often it has failed there again soon after its start. */
  failuresBehindLive?: number
  /** Lengthens the delays between retries. */
  failures: number
  /** Until when a title that has never played is retried, by `elapsedTimeMs`. A press of Play resets it. */
  retriedUntil?: number
  /** Ends the measurement of the watch time. */
  endReport?: () => void
}

/** One load of the title's stream. */
type Playback = {
  /** When the title began to play, by `elapsedTimeMs`. */
  playingSince?: number
  hasLeftLiveEdge?: boolean
  /** The device's IP address when the stream's URL was received. */
  signedIpAddress?: string
  /** The plain live stream replaces the one that begins with the programme. */
  isLiveOnly?: boolean
  /** The Unix time before which the viewer can't seek on a channel: earlier programmes may be locked. */
  earliestSeekTime?: number
}

type TimerName =
  'resume' | 'retry' | 'streamRefresh' | 'seekReport' | 'program' | 'zap' | 'preload' | 'digits' | 'sleep'

export type Session = {
  readonly type: VideoType
  /** The player shows an entry of a playlist. */
  readonly isPlaylist: boolean
  readonly store: Store<SessionState>
  readonly playerHandle: RefObject<PlayerHandle | null>
  readonly controls: ControlsVisibility
  readonly history: ReturnType<typeof createChannelHistory<object>>
  isTrailer: boolean
  /** The highest parental level that was unlocked with the code. */
  unlockedLevel: number
  viewing: Viewing
  /** Asynchronous code compares this record to notice that its result is outdated. */
  playback?: Playback
  endMeasuring?: () => void
  /** Replaces the timer of that name, or clears it if there is no `action`. */
  timer(name: TimerName, ms?: number, action?: () => void): void
  clearTimers(): void
}

/** On a channel, a payment gate lets the controls hide: the arrow keys zap while the controls are hidden. */
export const keepsControlsVisible = (gate: Gate | undefined, type: VideoType): boolean =>
  gate === 'lock' || (gate !== undefined && !isLiveType(type))

/** Whether a phone's browser shows the video above its controls. */
export const isInlineOnPhone = (): boolean => isPWA() && !isFullScreen()

export function createSession(type: VideoType, isPlaylist = false): Session {
  const store = createStore<SessionState>(() => ({
    isPlayerReady: false,
    loading: false,
    isPaused: false,
    prepareNextEpisode: false,
  }))
  const timers = new Map<TimerName, ReturnType<typeof setTimeout>>()
  return {
    type,
    isPlaylist,
    store,
    playerHandle: { current: null },
    controls: createControlsVisibility({
      canShowControls() {
        const { panel, prepareNextEpisode } = store.getState()
        return !panel && !prepareNextEpisode && !isInlineOnPhone()
      },
      staysVisible() {
        const { isPaused, error, gate } = store.getState()
        return (
          isPaused ||
          playerStore.getState().pausedIntentionally ||
          error !== undefined ||
          keepsControlsVisible(gate, type)
        )
      },
      onHidden: () => store.setState({ firstFocusKey: undefined }),
    }),
    history: createChannelHistory(),
    isTrailer: false,
    unlockedLevel: NO_LEVEL,
    viewing: { startsFromBeginning: false, failures: 0 },
    timer(name, ms = 0, action) {
      clearTimeout(timers.get(name))
      if (action) timers.set(name, setTimeout(action, Math.min(ms, LONGEST_TIMER_MS)))
    },
    clearTimers: () => timers.forEach(clearTimeout),
  }
}
