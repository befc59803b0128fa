import type { AdapterUiConfig } from '../../../base/app/items/adapterTypes'
import { Navigation } from '../../../base/app/routes/navigation'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { findFeedIndexAndCategoryIndex } from '../catalogue/itemIndexes'
import { BaseContentAdapter } from './baseContentAdapter'

/** Only opens the page of a feed: that page loads the feed and plays its episodes. */
export class FeedAdapter extends BaseContentAdapter<'RSSFeeds'> {
  readonly type = 'RSSFeeds'
  readonly uiConfig: AdapterUiConfig = {
    ...this.baseUIConfig,
    ppvStorageKey: 'feeds',
    audioSourcePrefix: 'feed',
    audioImage: {
      itemFields: ['thumbnail'],
      collectionFields: ['square', 'widescreen', 'background'],
      defaultShape: 'square',
      shapeByContext: { 'list-tile': 'widescreen' },
    },
    audioDetail: {
      buttons: ['play'],
      collectionActions: ['play'],
      searchFields: ['title', 'description'],
      sortModes: ['date-desc', 'date-asc'],
      sortField: 'feed-order',
      showProgress: true,
    },
  }

  navigateToDetails(item: ContentItem): void {
    const indexes = findFeedIndexAndCategoryIndex(this.getHydratedBundles().categories, item._id)
    this.setNavState({ item, itemIndex: indexes?.item_index ?? -1, categoryIndex: indexes?.category_index ?? -1 })
    Navigation.push(this.detailsRoute)
  }

  play(item: ContentItem): void {
    this.navigateToDetails(item)
  }
}
