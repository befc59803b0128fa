type Title = { title: string; subtitle?: string; artist?: string; displayIconUri: string }

/** Sets the title that the system shows as playing, such as on a phone's lock screen. */
export function showNowPlaying(playing: Title | undefined): void {
  if (!navigator.mediaSession) return
  const artwork = playing && /^https?:\/\//.test(playing.displayIconUri) ? [{ src: playing.displayIconUri }] : []
  navigator.mediaSession.metadata = playing
    ? new MediaMetadata({ title: playing.title, artist: playing.artist ?? playing.subtitle, artwork })
    : null
}

export function showPlaybackState(state: MediaSessionPlaybackState): void {
  if (navigator.mediaSession) navigator.mediaSession.playbackState = state
}

/** The playback state that the system was last given. */
export const playbackState = (): MediaSessionPlaybackState =>
  globalThis.navigator?.mediaSession?.playbackState ?? 'none'

/** The browser's media actions, with the remote control's keys that mean the same. */
const COMMANDS = { play: 'play', pause: 'pause', stop: 'stop', nexttrack: 'next', previoustrack: 'previous' } as const

type MediaCommand = (typeof COMMANDS)[keyof typeof COMMANDS]

/** Sets the listener for media buttons, such as those of a headset. */
export function onMediaCommand(listener: (command: MediaCommand) => void): () => void {
  const setHandlers = (isActive: boolean) => {
    for (const [action, command] of Object.entries(COMMANDS)) {
      try {
        navigator.mediaSession?.setActionHandler(
          action as MediaSessionAction,
          isActive ? () => listener(command) : null,
        )
      } catch {
        // Browsers throw an error for an action that they don't know.
      }
    }
  }
  setHandlers(true)
  return () => setHandlers(false)
}
