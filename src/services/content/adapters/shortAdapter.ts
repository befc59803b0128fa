import type { PlayOptions } from '../../../base/app/items/adapterTypes'
import { Navigation } from '../../../base/app/routes/navigation'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { findCategorySiblings } from '../catalogue/itemIndexes'
import { BaseContentAdapter } from './baseContentAdapter'

export class ShortAdapter extends BaseContentAdapter<'Shorts'> {
  readonly type = 'Shorts'
  readonly uiConfig = {
    ...this.baseUIConfig,
    reportingMinDuration: 60,
    ppvDisplayName: 'Short',
  } as const

  private selectShort(item: ContentItem): void {
    const siblings = findCategorySiblings(this.type, item._id)
    this.setNavState({ item, ...(siblings ?? { categoryIndex: -1, itemIndex: -1, itemList: [] }) })
  }

  navigateToDetails(short: ContentItem): void {
    this.selectShort(short)
    Navigation.push(this.detailsRoute, { contentId: short._id })
  }

  play(item: ContentItem, { startType }: PlayOptions = {}): void {
    this.selectShort(item)
    this.navigateToPlayer(startType ? { startType } : undefined)
  }
}
