export const AUDIO_PLAYER_ROUTES: readonly string[] = [
  'Album_Player',
  'Podcast_Player',
  'Radio_Player',
  'Feed_Player',
  'Audiobook_Player',
  'Playlist Audio Player',
  'Playlists_Player',
]

export const isAudioPlayerRoute = (name: string | null | undefined) => AUDIO_PLAYER_ROUTES.includes(name ?? '')
