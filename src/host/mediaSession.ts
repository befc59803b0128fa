type Title = { title: string; subtitle?: string; artist?: string; displayIconUri: string }

/** What the system shows of what is playing, as on a phone's lock screen. */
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

/** What was shown last. */
export const playbackState = (): MediaSessionPlaybackState =>
  globalThis.navigator?.mediaSession?.playbackState ?? 'none'

/** By the names that the keys of a remote have. */
const COMMANDS = { play: 'play', pause: 'pause', stop: 'stop', nexttrack: 'next', previoustrack: 'previous' } as const

type MediaCommand = (typeof COMMANDS)[keyof typeof COMMANDS]

/**
 * The buttons of a lock screen, a notification or a headset have one listener, until the returned function is called.
 * Without one, the browser plays and pauses what sounds by itself.
 */
export function onMediaCommand(listener: (command: MediaCommand) => void): () => void {
  const setHandlers = (isHeard: boolean) => {
    for (const [action, command] of Object.entries(COMMANDS)) {
      try {
        navigator.mediaSession?.setActionHandler(action as MediaSessionAction, isHeard ? () => listener(command) : null)
      } catch {
        // A browser throws at an action that it doesn't know.
      }
    }
  }
  setHandlers(true)
  return () => setHandlers(false)
}
