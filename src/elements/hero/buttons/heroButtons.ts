// Decides which `HeroButtonName` buttons a hero offers for an item.
import { isContentType } from '../../../base/app/items/contentTypes'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import type { EpgProgram } from '../../../base/schemas/epg'
import { isSubItemData } from '../../../base/schemas/subItem'
import { mustPayFor } from '../../../services/commerce/entitlements'
import type { ListedItem } from '../../../services/content/catalogue/contentLists'
import { isOnAir } from '../../../services/content/guide/onAir'
import { offersRestart } from '../../../services/content/guide/replay'
import { effectivePlayDirectly } from '../../../services/content/playback/playRules'
import { resumePosition } from '../../../services/player/titles/titleProgress'
import { watchingStatus } from '../../../services/profiles/lists/watchings'
import { type HeroItem, isImageSlide } from '../items/heroData'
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

export function useLacksButtons(
  item: HeroItem,
  styling: HeroStyling,
  program: EpgProgram | undefined,
  time: number,
): boolean {
  const names = useHeroButtons(item as ListedItem, styling, program, time)
  const [hasFavorites, hasWatchlist] = [useIsFeatureEnabled('favorites'), useIsFeatureEnabled('watchlist')]
  return isImageSlide(item) || (names.length === 0 && !hasFavorites && !hasWatchlist)
}
