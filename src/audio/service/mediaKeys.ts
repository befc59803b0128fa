// The keys of a remote or a keyboard, and the buttons of a headset or a lock screen. They are answered here and nowhere
// else, so that each acts once, whatever screen shows.
import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { isAudioPlayerRoute } from '../../app/routes/audioPlayerRoutes'
import { getCurrentScreenNameByRef } from '../../app/routes/currentScreen'
import { Navigation } from '../../app/routes/navigation'
import { onKey } from '../../host/input/keys'
import { onMediaCommand, showNowPlaying, showPlaybackState } from '../../host/mediaSession'
import { audioStore } from './audioStore'
import { isVideoInFront, onVideoInFrontChange } from './blockedRoutes'
import { kindOf } from './kinds'
import { onNextAudio, onPreviousAudio } from './steps'
import { onPlayPause, togglePlay } from './transport'

/** One press may arrive as a key and as a command of the system, in either order. */
const ECHO_MS = 400

const playPause = () => (isAudioPlayerRoute(getCurrentScreenNameByRef()) ? onPlayPause() : togglePlay())

/** Until the returned function is called. While a video's page is in front, all of it is the video's. */
export function followMediaKeys(destroyPlayer: () => void): () => void {
  const actions = new Map<string, () => unknown>(
    Object.entries({
      playPause,
      play: () => audioStore.getState().paused && playPause(),
      pause: () => audioStore.getState().paused || playPause(),
      next: onNextAudio,
      previous: onPreviousAudio,
      stop() {
        destroyPlayer()
        if (isAudioPlayerRoute(getCurrentScreenNameByRef())) Navigation.goBack()
      },
    }),
  )
  let release: (() => void) | undefined
  let isFollowing = true
  let last: { button: string; source: string; at: number } | undefined

  function act(name: string, source: 'key' | 'system'): void {
    const action = actions.get(name)
    if (!action || !release || isVideoInFront()) return
    const button = name === 'play' || name === 'pause' ? 'playPause' : name
    const isEcho = last?.button === button && last.source !== source && Date.now() - last.at < ECHO_MS
    last = isEcho ? undefined : { button, source, at: Date.now() }
    if (!isEcho) action()
  }

  function holdSystemControls(isHeld: boolean): void {
    if (!isHeld && release) {
      release()
      // Not every video has a title to put in its place.
      showNowPlaying(undefined)
    }
    release = isHeld ? (release ?? onMediaCommand(name => act(name, 'system'))) : undefined
    showPlaybackState(isHeld ? (audioStore.getState().paused ? 'paused' : 'playing') : 'none')
    if (isHeld) showTitle()
  }

  // A moment later: the key that closes a film has been used up.
  const lookSoon = () =>
    queueMicrotask(() => isFollowing && isVideoInFront() === Boolean(release) && holdSystemControls(!isVideoInFront()))

  holdSystemControls(!isVideoInFront())
  const ends = [
    onKey(({ name, phase }) => phase === 'down' && act(name, 'key')),
    onVideoInFrontChange(lookSoon),
    audioStore.subscribe((state, before) => {
      if (state.contentState !== before.contentState || state.paused !== before.paused)
        holdSystemControls(!isVideoInFront())
    }),
  ]
  return () => {
    isFollowing = false
    for (const end of ends) end()
    holdSystemControls(false)
  }
}

function showTitle(): void {
  const { type, contentState } = audioStore.getState()
  if (!type || !contentState?.item) return
  const { item, subItem, program } = contentState
  const imageUrl = item.images?.square ?? item.images?.poster
  const { contentType } = kindOf(type, contentState)
  showNowPlaying({
    title: subItem?.name ?? subItem?.title ?? item.name ?? '',
    artist: type === 'Radio' ? program?.n : (item.artist ?? item.author ?? item.name),
    displayIconUri: imageUrl ? getCorrectStoragePrefix({ imageUrl, contentType, width: 512 }) : '',
  })
}
