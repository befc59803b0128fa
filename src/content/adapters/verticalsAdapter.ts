// A reel has no details page: whatever opens it plays it, alone or with the feed behind it.
import type { WatchingChange } from '../../app/items/adapterTypes'
import type { ContentItem } from '../../schemas/contentItem'
import type { WatchingEntry } from '../../schemas/watchings'
import { getVerticalsType, type ReelsPlayMode } from '../../verticals/service/reel'
import { childList, withPlayedChild } from '../playback/watchingEntries'
import { BaseContentAdapter, type WatchedPart } from './baseContentAdapter'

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

  // The tabs over the grid choose between single reels and series.
  override filterGridItems(items: ContentItem[]): ContentItem[] {
    const { browseType } = this.getNavState()
    return items.filter(item => getVerticalsType(item) === browseType)
  }

  protected override watchedPart(change: WatchingChange, previous?: WatchingEntry): WatchedPart {
    return { kind: 'children', children: withPlayedChild(childList(previous), change.props?.verticalsEpisode, change) }
  }
}
