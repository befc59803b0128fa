// Handles the media keys for audio. If a page handled them too, a press would act twice.
import { awakeTimeMs } from '../../base/app/clocks/deviceClock'
import { getCorrectStoragePrefix } from '../../base/app/items/storagePrefix'
import { isAudioPlayerRoute } from '../../base/app/routes/audioPlayerRoutes'
import { getCurrentScreenNameByRef } from '../../base/app/routes/currentScreen'
import { Navigation } from '../../base/app/routes/navigation'
import { onKey } from '../../base/host/input/keys'
import { onMediaCommand, showNowPlaying, showPlaybackState } from '../../base/host/mediaSession'
import { audioStore } from './audioStore'
import { isVideoInFront, onVideoInFrontChange } from './blockedRoutes'
import { onNextAudio, onPreviousAudio } from './skip'
import { onPlayPause, togglePlay } from './transport'
import { getAudioTypeConfig } from './typeConfig'

/** A press that arrives both as a key and as a system command within this time acts once. */
const DUPLICATE_WINDOW_MS = 400

const playPause = () => (isAudioPlayerRoute(getCurrentScreenNameByRef()) ? onPlayPause() : togglePlay())

/** The keys don't control the audio while a video is in front. */
export function listenToMediaKeys(destroyPlayer: () => void): () => void {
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
  let releaseSystemControls: (() => void) | undefined
  let isActive = true
  let lastPress: { button: string; source: string; at: number } | undefined

  function handleButton(name: string, source: 'key' | 'system'): void {
    const action = actions.get(name)
    if (!action || !releaseSystemControls || isVideoInFront()) return
    const button = name === 'play' || name === 'pause' ? 'playPause' : name
    const isDuplicate =
      lastPress?.button === button && lastPress.source !== source && awakeTimeMs() - lastPress.at < DUPLICATE_WINDOW_MS
    lastPress = isDuplicate ? undefined : { button, source, at: awakeTimeMs() }
    if (!isDuplicate) action()
  }

  function claimSystemControls(isClaimed: boolean): void {
    if (!isClaimed && releaseSystemControls) {
      releaseSystemControls()
      // Removes the title of the audio from the lock screen.
      showNowPlaying(undefined)
    }
    releaseSystemControls = isClaimed
      ? (releaseSystemControls ?? onMediaCommand(name => handleButton(name, 'system')))
      : undefined
    showPlaybackState(isClaimed ? (audioStore.getState().paused ? 'paused' : 'playing') : 'none')
    if (isClaimed) showPlayingTitle()
  }

  // Deferred, as the key that closes a video mustn't control the audio, too.
  const updateSoon = () =>
    queueMicrotask(
      () => isActive && isVideoInFront() === Boolean(releaseSystemControls) && claimSystemControls(!isVideoInFront()),
    )

  claimSystemControls(!isVideoInFront())
  const subscriptions = [
    onKey(({ name, phase }) => phase === 'down' && handleButton(name, 'key')),
    onVideoInFrontChange(updateSoon),
    audioStore.subscribe((state, before) => {
      if (state.contentState !== before.contentState || state.paused !== before.paused)
        claimSystemControls(!isVideoInFront())
    }),
  ]
  return () => {
    isActive = false
    for (const unsubscribe of subscriptions) unsubscribe()
    claimSystemControls(false)
  }
}

function showPlayingTitle(): void {
  const { type, contentState } = audioStore.getState()
  if (!type || !contentState?.item) return
  const { item, subItem, program } = contentState
  const imageUrl = item.images?.square ?? item.images?.poster
  const { contentType } = getAudioTypeConfig(type, contentState)
  showNowPlaying({
    title: subItem?.name ?? subItem?.title ?? item.name ?? '',
    artist: type === 'Radio' ? program?.n : (item.artist ?? item.author ?? item.name),
    displayIconUri: imageUrl ? getCorrectStoragePrefix({ imageUrl, contentType, width: 512 }) : '',
  })
}
