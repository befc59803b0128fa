// Chooses the layout of a descriptor's screen.
import { isPhone, isTV } from '../../../base/app/device/platform'
import { hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import type { ScreenDescriptor } from '../../../base/schemas/descriptor'
import { heroHasDetailsKey } from '../../../base/schemas/descriptor/detailsKeys'
import type { ScreenElement } from '../../../base/schemas/descriptor/elements'
import { isMultirailKey } from '../../rails/elements'
import { isLinkedToHero } from '../../rails/linked/linkRails'
import { isRenderableGridKey } from '../gridElements'

export type LayoutType = 'none' | 'details' | 'multirail' | 'heroRails' | 'collapsibleHero' | 'plain'

export type LayoutProps = {
  screen: ScreenDescriptor
  /** Usually the name of the route. `screen.type` may differ: the route "Actor" shows the screen "Actor Details". */
  type: string
  params: { contentId?: string; seasonId?: string; episodeId?: string }
  refreshNonce: number
}

export function deriveLayoutType(screen: ScreenDescriptor | undefined, type: string): LayoutType {
  if (!screen) return 'none'
  if (heroHasDetailsKey(screen.hero?.[0])) return 'details'
  const { content = [] } = screen
  if (content.some(({ kind }) => isMultirailKey(kind))) return 'multirail'
  const hasHero = screen.hero?.some(Boolean)
  if (content.some(({ kind }) => isRenderableGridKey(kind))) return hasHero ? 'collapsibleHero' : 'plain'
  const isLikeHome = isTV() && (type === ScreenNames.Home || hasLinkToHeaderRail(content))
  return hasHero || isLikeHome ? 'heroRails' : 'plain'
}

export const hasOwnScroll = (kind: string): boolean => isRenderableGridKey(kind) || kind.startsWith('guide_')

/** Whether the menu in a screen's header can have entries. */
const hasMenuEntries = (type: string): boolean =>
  type === ScreenNames.My_Playlists || type === ScreenNames.Seasons || hasContentAdapter(type)

/** Whether a page's first focus is left to the selected pill of the menu in its header. */
export const hasFocusedPills = (header: ScreenDescriptor['header'], type: string): boolean =>
  !isPhone() && hasMenuEntries(type) && header?.some(entry => entry && 'menus' in entry) === true

/** Whether `content` has a rail that is linked to the hero. */
export const hasLinkToHeaderRail = (content: readonly ScreenElement[]): boolean =>
  content.some(({ styling }) => isLinkedToHero(styling))
