import type { PlayOptions } from '../../../base/app/items/adapterTypes'
import { Navigation } from '../../../base/app/routes/navigation'
import { openExternally } from '../../../base/host/window/openAddress'
import type { ContentItem, ContentItemOf } from '../../../base/schemas/contentItem'
import { consumeParentalApproval } from '../../player/parentalApproval'
import { isLockedForProfile } from '../../profiles/parentalLock'
import { BaseContentAdapter } from './baseContentAdapter'

export class MovieAdapter extends BaseContentAdapter<'Movies'> {
  readonly type = 'Movies'
  readonly uiConfig = {
    ...this.baseUIConfig,
    top10TileShape: 'Rectangle',
    top10ImageVariant: 'poster',
    mixedTileShape: 'Rectangle',
    castoolaAdType: 'v',
    ppvDisplayName: 'Movie',
  } as const

  navigateToDetails(item: ContentItem): void {
    Navigation.push(this.detailsRoute, { contentId: item._id })
  }

  // Some films open in another application, which doesn't ask for the parental code. If such a film is locked, its
  // details open instead, unless the code was just entered.
  play(item: ContentItemOf<'Movies'>, { startType }: PlayOptions = {}): void {
    const deeplink = item.streams?.deeplink
    if (deeplink && !startType) {
      if (consumeParentalApproval(item._id) || !isLockedForProfile(item)) openExternally(deeplink)
      else this.navigateToDetails(item)
    } else {
      this.setNavState({ item })
      this.navigateToPlayer(startType ? { startType } : undefined)
    }
  }
}
