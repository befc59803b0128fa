// One open video player: what it plays, and what is open over it. The other modules of this folder act on it.
import type { RefObject } from 'react'
import { LONGEST_TIMER_MS } from '../../app/constants'
import { isPWA } from '../../app/device/platform'
import { isLiveType } from '../../app/items/contentTypes'
import { createStore, type Store } from '../../app/stores/createStore'
import { playerStore } from '../../app/stores/playerStore'
import type { Gate } from '../../commerce/service/gateOrder'
import { isFullScreen } from '../../host/window/windowSize'
import { NO_LEVEL } from '../../profiles/service/parentalLock'
import type { PlayerHandle } from '../service/engine/playerHandle'
import type { PlayerError } from '../service/engine/playerProps'
import type { StreamSource } from '../service/engine/streamSource'
import type { SkipSegment } from '../service/titles/skipSegments'
import { createSourceHistory } from '../service/titles/sourceHistory'
import type { VideoTitle, VideoType } from '../service/titles/videoTitle'
import { type ControlsVisibility, createControlsVisibility } from './controlsVisibility'
import type { StartTimings } from './startTimings'

/** One at a time, and each in place of the controls. */
export type Panel = 'miniList' | 'channels' | 'settings' | 'textSizing' | 'parental' | 'payPerView' | 'upsell'

type SessionState = {
  title?: VideoTitle
  /** What stopped the start. */
  gate?: Gate
  stream?: StreamSource
  /** There is a picture of this start. */
  isPlayerReady: boolean
  /** The picture stands still, waiting for the stream. */
  loading: boolean
  /** The picture stands still until somebody plays it on, whoever has paused it. */
  isPaused: boolean
  error?: PlayerError
  panel?: Panel
  /** The button that led to it, if one did. */
  panelOpener?: string
  /** The button that has the focus when the controls appear. */
  firstFocusKey?: string
  prepareNextEpisode: boolean
  /** While the zapper's card shows: how many places from the playing channel it points. */
  zapperIndex?: number
  /** The channel number that is being typed. */
  osdNumber?: number
  /** The part that may be skipped, while the picture is in it. */
  skipSegment?: SkipSegment
  /** Nobody has touched the remote for long. */
  showsSleepPrompt?: boolean
  /** For developers: how long each step of the start took. */
  startTimings?: StartTimings
  measuredSince?: number
}

type TimerName = 'resume' | 'retry' | 'renewal' | 'seekReport' | 'program' | 'zap' | 'preload' | 'digits' | 'sleep'

export type Session = {
  readonly type: VideoType
  /** It goes through a playlist of the viewer's own, of which this player shows one entry. */
  readonly isPlaylist: boolean
  readonly store: Store<SessionState>
  readonly playerHandle: RefObject<PlayerHandle | null>
  readonly controls: ControlsVisibility
  readonly history: ReturnType<typeof createSourceHistory<object>>
  /** The route's "start" or "trailer"; anything else resumes. */
  startType: string
  /** Up to which level the parental code was entered: that holds until the player closes. */
  openedLevel: number
  /** What plays to its end, also after a page was open over it: a film, an episode, or one programme of a channel. */
  admitted?: string
  /** Makes the navigation state name this player's title again: its subtitles and its neighbours are found there. */
  restoreNavState?: () => void
  /** The start under way. What belongs to an older one changes nothing. */
  run?: {
    playingSince?: number
    savedPosition?: number
    /** The viewer wants it from its beginning. Until there is a picture, that holds for another try too. */
    beginsAnew?: boolean
    hasSeenBody?: boolean
    hasLeftLiveEdge?: boolean
    /** The device's address for which its stream is signed. */
    signedFor?: string
    /** How often it has failed in a row, also before this start, until it plays for a while. */
    failures?: number
    /** The ad tag of the first try. Until there is a picture, the live stream that takes its place has that too. */
    vast?: string
    /** An earlier try has shown a picture: it is still the same viewing. */
    isRenewed?: boolean
    /** The stream from its programme's start has failed. */
    isLiveOnly?: boolean
    /** A channel's stream has come to its end. */
    hasEnded?: boolean
    /** The unix time from which on a channel may be seen: what was on before may be locked. */
    admittedFrom?: number
  }
  endMeasuring?: () => void
  /** Replaces the timer of that name; without `action`, only ends it. */
  timer(name: TimerName, ms?: number, action?: () => void): void
  endTimers(): void
}

/** Whether the controls stay in front of a title that may not play. On a channel the arrows go on zapping without them. */
export const isBlockedByGate = (gate: Gate | undefined, type: VideoType): boolean =>
  gate === 'lock' || (gate !== undefined && !isLiveType(type))

/** Whether the picture shares a phone's page with its controls, which then never go away. */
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
      standsStill() {
        const { isPaused, error, gate } = store.getState()
        return (
          isPaused || playerStore.getState().pausedIntentionally || error !== undefined || isBlockedByGate(gate, type)
        )
      },
      onHidden: () => store.setState({ firstFocusKey: undefined }),
    }),
    history: createSourceHistory(),
    startType: '',
    openedLevel: NO_LEVEL,
    timer(name, ms = 0, action) {
      clearTimeout(timers.get(name))
      if (action) timers.set(name, setTimeout(action, Math.min(ms, LONGEST_TIMER_MS)))
    },
    endTimers: () => timers.forEach(clearTimeout),
  }
}
