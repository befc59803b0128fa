// What the keys of a remote control do while a video plays. The back key has a handler of its own.
import { LONG_SEEK_INTERVAL_MS } from '../../app/constants'
import { playerStore } from '../../app/stores/playerStore'
import { getCurrentFocus } from '../../focus/focus'
import type { RemoteEvent } from '../../focus/moving/remote'
import { manageFavorite } from '../../profiles/service/lists/favorites'
import type { Step } from '../service/titles/neighbours'
import { leavePlayer, playNeighbour, playPreviousChannel } from './moveOn'
import { openPanel, showButton } from './panels'
import type { Session } from './session'
import {
  getForwardSeekValue,
  getRewindSeekValue,
  onPlayPause,
  onScrubberPress,
  pauseVideo,
  playVideo,
  seekBy,
} from './transport'
import { typeDigit, zap } from './zapper'

const STEP_SECONDS = 10
const WITH_NEIGHBOURS = ['Series', 'Courses', 'Shorts']

/** The longer a key is held, the larger its steps. */
export const longSeekStep = (tick: number): number => (tick <= 20 ? STEP_SECONDS : tick <= 40 ? 30 : 60)

const PLAY_KEYS = new Map([
  ['play', playVideo],
  ['pause', pauseVideo],
  ['playPause', onPlayPause],
])

export function createRemoteKeys(session: Session) {
  const { controls, store } = session
  const isChannel = session.type === 'Channels'
  const maySeek = () => playerStore.getState().seekingEnabled
  let longSeek: ReturnType<typeof setInterval> | undefined

  function stopLongSeek(): void {
    if (longSeek === undefined) return
    clearInterval(longSeek)
    longSeek = undefined
    playerStore.setState({ playerIsLongSeeking: false })
  }

  function startLongSeek(step: Step): void {
    stopLongSeek()
    playerStore.setState({ playerIsLongSeeking: true })
    let tick = 0
    longSeek = setInterval(() => onScrubberPress(session, step * longSeekStep(++tick)), LONG_SEEK_INTERVAL_MS)
  }

  function onArrow(step: Step, action: RemoteEvent['eventKeyAction']): void {
    if (isChannel && !playerStore.getState().showControls) {
      if (action === 'down') zap(session, step)
      return
    }
    controls.showControls()
    if (getCurrentFocus() !== 'scrubber' || !maySeek()) return
    if (action === 'longPress') startLongSeek(step)
    else onScrubberPress(session, step * STEP_SECONDS)
  }

  function onStepKey(step: Step): void {
    if (isChannel) zap(session, step)
    else if (WITH_NEIGHBOURS.includes(session.type)) {
      showButton(session, step > 0 ? 'next' : 'previous')
      playNeighbour(session, step)
    }
  }

  function onSeekKey(focusKey: string, seconds: number): void {
    showButton(session, focusKey)
    seekBy(session, seconds)
  }

  function onPlayKey(action: (session: Session) => void): void {
    const { isPlayerReady, gate, error } = store.getState()
    if (!isPlayerReady && !gate && !error) return
    showButton(session, 'playpause')
    const { adsPlaying, pausedIntentionally } = playerStore.getState()
    if (maySeek() || gate || error || adsPlaying || pausedIntentionally) action(session)
  }

  function onSelect(): void {
    const focused = getCurrentFocus()
    // The controls would take the focus before the key is let go.
    if (focused === 'skip-ad') return
    controls.showControls()
    if (focused === 'scrubber' && maySeek()) onPlayPause(session)
  }

  function onBookmark(): void {
    const { title } = store.getState()
    showButton(session, 'favorite')
    if (title && !title.isTrailer && title.type !== 'Recordings') manageFavorite({ item: title.item })
  }

  const KEYS = new Map<string, () => void>(
    Object.entries({
      rewind: () => onSeekKey('rewind', -getRewindSeekValue()),
      fastForward: () => onSeekKey('forward', getForwardSeekValue()),
      channelUp: () => onStepKey(1),
      next: () => onStepKey(1),
      channelDown: () => onStepKey(-1),
      previous: () => onStepKey(-1),
      previousChannel: () => playPreviousChannel(session),
      captions: () => openPanel(session, 'settings'),
      bookmark: onBookmark,
    }),
  )

  function onKey({ eventType: key, eventKeyAction: action }: RemoteEvent): void {
    const arrow = key === 'left' ? -1 : key === 'right' ? 1 : undefined
    if (arrow && action === 'up') stopLongSeek()
    const { panel, prepareNextEpisode } = store.getState()
    const isAsking = panel === 'parental' || panel === 'payPerView' || prepareNextEpisode
    if (isAsking || action === 'up' || key === 'back' || key === 'menu') return
    const { adsPlaying } = playerStore.getState()
    const playKey = PLAY_KEYS.get(key)
    if (arrow && !panel && !adsPlaying) onArrow(arrow, action)
    else if (action !== 'down') return
    else if (key === 'stop') leavePlayer(session)
    else if (playKey) onPlayKey(playKey)
    else if (panel) return
    else if (key === 'select') onSelect()
    else if (adsPlaying) controls.showControls()
    else if (isChannel && /^\d$/.test(key)) typeDigit(session, key)
    else (KEYS.get(key) ?? controls.showControls)()
  }

  return { onKey, stopLongSeek }
}
