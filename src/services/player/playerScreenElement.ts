import { findContentAdapter } from '../../base/app/items/contentAdapters'
import { findScreen } from '../../base/app/routes/currentScreen'
import { appStore } from '../../base/app/stores/appStore'
import { findStyling } from '../../base/schemas/descriptor/elements'
import type { PlayerDescriptor } from '../../base/schemas/descriptor/player'

const PLAYER_KINDS = ['player_video', 'player_audio', 'player_rss', 'player_video_vertical'] as const

/** The descriptor's styling for the player of a content type. */
export function getPlayerScreenElement(type: string): PlayerDescriptor | undefined {
  // Here, "Playlist" stands for the audio player of viewers' playlists.
  if (type === 'Playlist')
    return findPlayerStyling('Playlist Player', 'player_audio') ?? findPlayerStyling('Audio Player', 'player_audio')
  const screenType = findContentAdapter(type)?.uiConfig.playerScreenType
  return screenType === undefined ? undefined : findPlayerStyling(screenType, ...PLAYER_KINDS)
}

/** The styling for a video playlist, whatever the type of its current title. */
export const getVideoPlaylistElement = () => findPlayerStyling('Playlist Player', 'player_video')

const findPlayerStyling = (
  screenType: string,
  ...kinds: (typeof PLAYER_KINDS)[number][]
): PlayerDescriptor | undefined =>
  findStyling(findScreen(appStore.getState().application, screenType)?.content, ...kinds)
