import { findContentAdapter } from '../../app/items/contentAdapters'
import { findScreen } from '../../app/routes/currentScreen'
import { appStore } from '../../app/stores/appStore'
import { toScreenElements } from '../../schemas/descriptor/elements'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'

const PLAYER_KINDS = ['player_video', 'player_audio', 'player_rss', 'player_video_vertical']
const AUDIO = ['player_audio']

/** How the descriptor wants the player of a content type to look. */
export function getPlayerScreenElement(type: string): PlayerDescriptor | undefined {
  // The viewer's own playlists have no adapter, and their screen holds a video player too.
  if (type === 'Playlist') return elementIn('Playlist Player', AUDIO) ?? elementIn('Audio Player', AUDIO)
  const screenType = findContentAdapter(type)?.uiConfig.playerScreenType
  return screenType === undefined ? undefined : elementIn(screenType, PLAYER_KINDS)
}

/** While a playlist of the viewer's own plays, all its entries have one look. */
export const getVideoPlaylistElement = () => elementIn('Playlist Player', ['player_video'])

function elementIn(screenType: string, kinds: string[]): PlayerDescriptor | undefined {
  const screen = findScreen(appStore.getState().application, screenType)
  return toScreenElements(screen?.content).find(({ kind }) => kinds.includes(kind))?.styling as
    | PlayerDescriptor
    | undefined
}
