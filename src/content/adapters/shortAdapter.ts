import type { PlayOptions } from '../../app/items/adapterTypes'
import { Navigation } from '../../app/routes/navigation'
import type { ContentItem } from '../../schemas/contentItem'
import { findCataloguePosition, findShortIndexAndCategoryIndex } from '../catalogue/itemPosition'
import { BaseContentAdapter } from './baseContentAdapter'

export class ShortAdapter extends BaseContentAdapter<'Shorts'> {
  readonly type = 'Shorts'
  readonly uiConfig = {
    ...this.baseUIConfig,
    reportingMinDuration: 60,
    ppvDisplayName: 'Short',
  } as const

  // The player goes on with the shorts of the same list.
  private choose(item: ContentItem): void {
    const place = findCataloguePosition(findShortIndexAndCategoryIndex, this.getHydratedBundles().categories, item._id)
    this.setNavState({ item, ...(place ?? { categoryIndex: -1, itemIndex: -1, itemList: [] }) })
  }

  navigateToDetails(short: ContentItem): void {
    this.choose(short)
    Navigation.push(this.detailsRoute, { contentId: short._id })
  }

  play(item: ContentItem, { startType }: PlayOptions = {}): void {
    this.choose(item)
    this.navigateToPlayer(startType ? { startType } : undefined)
  }
}
