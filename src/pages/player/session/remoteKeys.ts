// Handles the keys of a remote in the video player.
import { isWeb } from '../../../base/app/device/platform'
import { playerStore } from '../../../base/app/stores/playerStore'
import { uiStore } from '../../../base/app/stores/uiStore'
import { getCurrentFocus } from '../../../kit/focus/focus'
import type { RemoteEvent } from '../../../kit/focus/moving/remote'
import {
  createLongSeek,
  getForwardSeekValue,
  getRewindSeekValue,
  SEEK_BAR_STEP_SECONDS,
} from '../../../services/player/seekSteps'
import type { Step } from '../../../services/player/titles/neighbours'
import { playedUnitKeyOf } from '../../../services/player/titles/videoTitle'
import { manageFavorite } from '../../../services/profiles/lists/favorites'
import { closePanel, isPausedByPanel, openPanel, showButton } from './panels'
import type { Session } from './session'
import { restartSleepTimer } from './sleepTimer'
import { leavePlayer, playNeighbour, playPreviousChannel } from './switchTitle'
import { onPlayPause, onScrubberPress, pauseAndSave, playVideo, seekBy } from './transport'
import { typeDigit, zap } from './zapper'

/** In a browser, `channelUp` and `channelDown` are Page up and Page down, which can scroll an open panel's list. */
const isIgnoredInPanel = (key: string) => key === 'bookmark' || (/^channel(Up|Down)$/.test(key) && isWeb())

const PLAY_KEYS = new Map([
  ['play', playVideo],
  ['pause', pauseAndSave],
  ['playPause', onPlayPause],
  ['space', onPlayPause],
])

export function createRemoteKeys(session: Session) {
  const { controls, store } = session
  const isChannel = session.type === 'Channels'
  const maySeek = () => playerStore.getState().seekingEnabled
  const { startLongSeek, stopLongSeek } = createLongSeek(seconds => onScrubberPress(session, seconds))

  function onArrow(step: Step, action: RemoteEvent['eventKeyAction']): void {
    if (isChannel && !playerStore.getState().showControls) {
      if (action === 'down') zap(session, step)
      return
    }
    controls.showControls()
    if (getCurrentFocus() !== 'scrubber' || !maySeek()) return
    if (action === 'longPress') startLongSeek(step)
    else onScrubberPress(session, step * SEEK_BAR_STEP_SECONDS)
  }

  function onStepKey(step: Step): void {
    if (isChannel) zap(session, step)
    else if (session.isPlaylist || session.type === 'Shorts' || playedUnitKeyOf(session.type)) {
      showButton(session, step > 0 ? 'next' : 'previous')
      playNeighbour(session, step)
    }
  }

  function onSeekKey(focusKey: string, seconds: number): void {
    showButton(session, focusKey)
    seekBy(session, seconds, !isPausedByPanel(session, store.getState().panel))
  }

  function onPlayKey(action: (session: Session) => void): void {
    const { isPlayerReady, isPaused, gate, error } = store.getState()
    if (!isPlayerReady && !gate && !error) return
    showButton(session, 'playpause')
    if (maySeek() || gate || error || playerStore.getState().adsPlaying || isPaused) action(session)
  }

  function onSelect(): void {
    const focused = getCurrentFocus()
    // OK on a skip button doesn't show the controls: they would take the focus, and the release of the key would then
    // press nothing.
    if (focused === 'skip-ad' || focused === 'skip-intro') return
    controls.showControls()
    if (focused === 'scrubber' && maySeek()) onPlayPause(session)
  }

  function onBookmark(): void {
    const { title } = store.getState()
    showButton(session, 'favorite')
    if (title && !title.isTrailer && title.type !== 'Recordings') manageFavorite({ item: title.item })
  }

  function onCaptions(): void {
    // An open panel is closed first, because closing a list of episodes resumes playback, which the list has paused.
    closePanel(session)
    openPanel(session, 'settings')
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
      channelList: () => (isChannel ? openPanel(session, 'channels') : controls.showControls()),
      captions: onCaptions,
      bookmark: onBookmark,
    }),
  )

  function onKey({ eventType: key, eventKeyAction: action }: RemoteEvent): void {
    const arrow = key === 'left' ? -1 : key === 'right' ? 1 : undefined
    if (arrow && action === 'up') stopLongSeek()
    const { showsSleepPrompt, panel, prepareNextEpisode, isPaused } = store.getState()
    // A key press dismisses the prompt.
    if (action === 'down') restartSleepTimer(session)
    if (showsSleepPrompt) return
    // While the next episode is offered, a play key resumes playback.
    if (prepareNextEpisode && isPaused && action === 'down' && /^(play|playPause|space)$/.test(key)) playVideo(session)
    const isAsking = panel === 'parental' || panel === 'payPerView' || panel === 'upsell' || prepareNextEpisode
    if (isAsking || uiStore.getState().showProgramDetails || action === 'up' || key === 'back' || key === 'menu') return
    const { adsPlaying } = playerStore.getState()
    const playKey = PLAY_KEYS.get(key)
    const keyAction = isChannel && /^\d$/.test(key) ? () => typeDigit(session, key) : KEYS.get(key)
    if (arrow && !panel && !adsPlaying) onArrow(arrow, action)
    else if (action !== 'down') return
    else if (key === 'stop') leavePlayer(session)
    else if (playKey) onPlayKey(playKey)
    else if (panel && (!keyAction || isIgnoredInPanel(key))) return
    else if (key === 'select') onSelect()
    else if (adsPlaying) controls.showControls()
    else (keyAction ?? controls.showControls)()
  }

  return { onKey, stopLongSeek }
}
