// The adapter of games, which have no details page.
import { Navigation } from '../../../base/app/routes/navigation'
import { getGameBundles } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { BaseContentAdapter } from './baseContentAdapter'

export class GameAdapter extends BaseContentAdapter<'Games'> {
  readonly type = 'Games'
  readonly uiConfig = { ...this.baseUIConfig, reportingPageType: 'Game Webview', ppvDisplayName: 'Game' } as const

  override onGridItemPress(game: ContentItem, index: number): void {
    this.playWithContext(game, index, getGameBundles().categories[this.getNavState().categoryIndex]?.items ?? [])
  }

  navigateToDetails(game: ContentItem): void {
    this.play(game)
  }

  play(game: ContentItem): void {
    this.playWithContext(game, 0, [])
  }

  playWithContext(item: ContentItem, itemIndex: number, itemList: ContentItem[]): void {
    this.setNavState({ item, itemIndex, itemList })
    Navigation.navigate(this.playerRoute)
  }
}
