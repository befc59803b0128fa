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

  // A grid shows the current category.
  override onGridItemPress(short: ContentItem, index: number): void {
    this.detailsWithIndex(short, index, this.getNavState().categoryIndex)
  }

  // The player goes on with the shorts of the same list.
  navigateToDetails(short: ContentItem): void {
    const place = placeInCatalogue(findShortIndexAndCategoryIndex, this.getHydratedBundles().categories, short._id)
    this.setNavState({ item: short, ...(place ?? { categoryIndex: -1, itemIndex: -1, itemList: [] }) })
    Navigation.push(this.detailsRoute, { contentId: short._id })
  }

  detailsWithIndex(item: ContentItem, itemIndex: number, categoryIndex: number): void {
    const itemList = this.getHydratedBundles().categories[this.getNavState().categoryIndex]?.items ?? []
    this.setNavState({ item, categoryIndex, itemIndex, itemList })
    Navigation.push(this.detailsRoute, { contentId: item._id })
  }

  play(item: ContentItem, { startType }: PlayOptions = {}): void {
    this.setNavState({ item })
    this.navigateToPlayer(startType ? { startType } : undefined)
  }
}
