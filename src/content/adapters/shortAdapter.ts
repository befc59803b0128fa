import type { PlayOptions } from '../../app/items/adapterTypes'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import type { ContentItem } from '../../schemas/contentItem'
import { findShortIndexAndCategoryIndex, placeInCatalogue } from '../catalogue/itemPosition'
import { BaseContentAdapter } from './baseContentAdapter'

export class ShortAdapter extends BaseContentAdapter<'Shorts'> {
  readonly type = 'Shorts'
  readonly aliases = ['Short', 'Shorts', 'Short_Player', 'shorts']
  readonly detailsRoute = ScreenNames.Short
  readonly playerRoute = ScreenNames.Short_Player
  readonly uiConfig = {
    ...this.baseUIConfig,
    reportingPageType: 'Short Player',
    reportingMinDuration: 60,
    playerScreenType: 'Short Player',
    ppvDisplayName: 'Short',
  } as const

  // The player goes on with the shorts of the same list.
  private choose(item: ContentItem): void {
    const place = placeInCatalogue(findShortIndexAndCategoryIndex, this.getHydratedBundles().categories, item._id)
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
