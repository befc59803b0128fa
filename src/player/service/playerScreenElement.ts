import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { findScreen } from '../../app/routes/currentScreen'
import { appStore } from '../../app/stores/appStore'
import { elementsOf } from '../../schemas/descriptor/elements'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'

const PLAYER_KINDS = ['player_video', 'player_audio', 'player_rss', 'player_video_vertical']

/** How the descriptor wants the player of a content type to look. */
export function getPlayerScreenElement(type: string): PlayerDescriptor | undefined {
  const screenType = hasContentAdapter(type) ? getContentAdapter(type).uiConfig.playerScreenType : undefined
  const screen = screenType === undefined ? undefined : findScreen(appStore.getState().application, screenType)
  return elementsOf(screen?.content).find(({ kind }) => PLAYER_KINDS.includes(kind))?.styling as
    | PlayerDescriptor
    | undefined
}
