// Determines what a press on an item does: open its details, play it, or start the mini player.
import type { PressTarget } from '../../../base/app/items/adapterTypes'
import { findTypeConfig, isLiveType } from '../../../base/app/items/contentTypes'
import { DETAILS_ROUTES } from '../../../base/app/routes/contentRoutes'

// A setting of the descriptor, which may be missing.
type Switch = boolean | null | undefined

/** Live types and games play directly by default. */
export const effectivePlayDirectly = (type = '', playDirectly?: Switch) =>
  type !== 'Verticals' && (playDirectly ?? (isLiveType(type) || type === 'Games'))

export const effectiveOpenMiniPlayer = (type = '', openMiniPlayer?: Switch) => {
  const audioType = findTypeConfig(type)?.audioType
  return openMiniPlayer === true && audioType !== undefined && audioType !== 'Feed'
}

/** `content`: the settings of the element that shows the item. */
export function pressTargetOf(
  type: string | undefined,
  content: { play_directly?: Switch; open_mini_player?: Switch } | undefined,
): PressTarget {
  if (effectiveOpenMiniPlayer(type, content?.open_mini_player)) return 'mini'
  return effectivePlayDirectly(type, content?.play_directly) ? 'player' : 'details'
}

/** Whether the item's type has no details page, so that opening the details plays the item. */
export const navigateToDetailsPlays = (type = '') => {
  const config = findTypeConfig(type)
  return config !== undefined && !DETAILS_ROUTES.some(route => route === config.detailsRoute)
}
