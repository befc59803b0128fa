import { CONTENT_TYPE_CONFIG } from '../items/contentTypes'
import { ScreenNames } from './screenNames'

export const AUDIO_PLAYER_ROUTES: readonly string[] = [
  ...Object.values(CONTENT_TYPE_CONFIG)
    .filter(({ audioType }) => audioType)
    .map(({ playerRoute }) => playerRoute),
  ScreenNames.Playlist_Audio_Player,
]

export const isAudioPlayerRoute = (name: string | null | undefined) => AUDIO_PLAYER_ROUTES.includes(name ?? '')
