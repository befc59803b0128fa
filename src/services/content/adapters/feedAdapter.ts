import type { AdapterUiConfig } from '../../../base/app/items/adapterTypes'
import { Navigation } from '../../../base/app/routes/navigation'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { findItemIndexes } from '../catalogue/itemIndexes'
import { BaseContentAdapter } from './baseContentAdapter'

/** Opens the page of a feed, which loads the feed. */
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
    this.setNavState({ item, ...(findItemIndexes(this.type, item._id) ?? { categoryIndex: -1, itemIndex: -1 }) })
    Navigation.push(this.detailsRoute)
  }

  play(item: ContentItem): void {
    this.navigateToDetails(item)
  }
}
