import type { ContentItem } from '../../../base/schemas/contentItem'
import { getVerticalsType, type ReelsPlayMode } from '../../verticals/reel'
import { BaseContentAdapter } from './baseContentAdapter'

export class VerticalsAdapter extends BaseContentAdapter<'Verticals'> {
  readonly type = 'Verticals'
  readonly uiConfig = {
    ...this.baseUIConfig,
    reportingMinDuration: 60,
    ppvDisplayName: 'Vertical',
    mobileOnly: true,
  } as const

  navigateToDetails(reel: ContentItem): void {
    this.open(reel, 'feed')
  }

  play(reel: ContentItem): void {
    this.open(reel, 'single')
  }

  private open(item: ContentItem, playMode: ReelsPlayMode): void {
    this.setNavState({ item, playMode })
    this.navigateToPlayer()
  }

  // Keeps the items of the kind that the viewer browses, either single reels or series.
  override filterGridItems(items: ContentItem[]): ContentItem[] {
    const { browseType } = this.getNavState()
    return items.filter(item => getVerticalsType(item) === browseType)
  }
}
