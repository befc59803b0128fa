type Title = { title: string; subtitle?: string; artist?: string; displayIconUri: string }

/** What the system shows of what is playing, as on a phone's lock screen. */
export function showNowPlaying(playing: Title | undefined): void {
  if (!navigator.mediaSession) return
  const artwork = playing && /^https?:\/\//.test(playing.displayIconUri) ? [{ src: playing.displayIconUri }] : []
  navigator.mediaSession.metadata = playing
    ? new MediaMetadata({ title: playing.title, artist: playing.artist ?? playing.subtitle, artwork })
    : null
}
