// Decides which buttons a hero offers for an item.
import { isContentType } from '../../app/items/contentTypes'
import { useIsFeatureEnabled } from '../../app/operator/features'
import { useAppStore } from '../../app/stores/appStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { mustPayFor } from '../../commerce/service/entitlements'
import type { ListedItem } from '../../content/catalogue/contentLists'
import { isOnAir } from '../../content/guide/onAir'
import { offersRestart } from '../../content/guide/replay'
import { effectivePlayDirectly } from '../../content/playback/playRules'
import { resumePosition } from '../../player/service/titles/titleProgress'
import { watchingStatus } from '../../profiles/service/lists/watchings'
import type { EpgProgram } from '../../schemas/epg'
import { isSubItemData } from '../../schemas/subItem'
import { type HeroItem, isHeroSlide } from '../items/heroData'
import type { HeroStyling } from '../items/heroStyling'

/** The name of a button is also the text key of its label. */
export type HeroButtonName = 'information' | 'watch_now' | 'play' | 'continue' | 'restart' | 'purchase_option'

export type HeroButtonConditions = {
  playsDirectly: boolean
  mustPay: boolean
  hasProgress: boolean
  isLive: boolean
  canRestart: boolean
}

export function heroButtons(type: string, facts: HeroButtonConditions): HeroButtonName[] {
  const { playsDirectly, mustPay, hasProgress, isLive, canRestart } = facts
  const purchase: HeroButtonName[] = mustPay ? ['purchase_option'] : []
  if (!isContentType(type)) return []
  switch (type) {
    case 'Movies':
    case 'Shorts':
      if (!playsDirectly) return ['information', ...purchase]
      return mustPay ? purchase : [hasProgress ? 'continue' : 'watch_now']
    case 'Channels':
      if (mustPay || !isLive) return purchase
      if (!playsDirectly) return ['information']
      return canRestart ? ['watch_now', 'restart'] : ['watch_now']
    case 'Radios':
    case 'Cams':
      return ['watch_now', ...purchase]
    case 'Games':
      return ['play']
    case 'Verticals':
    case 'Recordings':
      return []
    // Titles with episodes, songs or other units open their page, where the viewer chooses one.
    default:
      return ['information', ...purchase]
  }
}

export function useHeroButtons(
  item: ListedItem,
  styling: HeroStyling,
  program: EpgProgram | undefined,
  time: number,
): HeroButtonName[] {
  const title = isSubItemData(item) ? undefined : item
  const canRestart = useAppStore(() => offersRestart(title))
  const mustPay = useProfileStore(() => title !== undefined && mustPayFor(title))
  const hasProgress = useProfileStore(() => resumePosition(watchingStatus(title)?.progress) > 0)
  if (!title) return ['information']
  return heroButtons(title._contentType, {
    playsDirectly: effectivePlayDirectly(title._contentType, styling.content.play_directly),
    canRestart,
    mustPay,
    hasProgress,
    isLive: isOnAir(program ?? {}, time),
  })
}

/** Whether a slide has no buttons at all, not even those for favourites and the watchlist. */
export function useLacksButtons(
  item: HeroItem,
  styling: HeroStyling,
  program: EpgProgram | undefined,
  time: number,
): boolean {
  const names = useHeroButtons(item as ListedItem, styling, program, time)
  const [hasFavorites, hasWatchlist] = [useIsFeatureEnabled('favorites'), useIsFeatureEnabled('watchlist')]
  return isHeroSlide(item) || (names.length === 0 && !hasFavorites && !hasWatchlist)
}
