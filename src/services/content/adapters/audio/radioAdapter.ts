// The adapter of radio stations, which have no details page.

import { OPEN_AUDIO_MINI_PLAYER_EVENT } from '../../../../base/app/constants'
import { Event } from '../../../../base/app/event'
import type { AdapterUiConfig } from '../../../../base/app/items/adapterTypes'
import { showUnavailableToast } from '../../../../base/app/items/showUnavailableToast'
import { epgStore } from '../../../../base/app/stores/epgStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { findCategorySiblings } from '../../catalogue/itemIndexes'
import { reloadEpgRadio } from '../../guide/epgBundles'
import { guideOfChannel } from '../../guide/guideOfChannel'
import { findCurrentRadioProgram } from '../../guide/radioProgram'
import { beginMiniPlayerPress } from '../../playback/miniPlayerPress'
import { BaseContentAdapter, type WatchingProgress } from '../baseContentAdapter'

export class RadioAdapter extends BaseContentAdapter<'Radios'> {
  readonly type = 'Radios'
  readonly uiConfig: AdapterUiConfig = {
    ...this.baseUIConfig,
    top10TileShape: 'Square',
    top10ImageVariant: 'square',
    mixedTileShape: 'Round',
    ppvDisplayName: 'Radio',
    audioSourcePrefix: 'radio',
    audioImage: { itemFields: [], collectionFields: ['square'], defaultShape: 'square' },
  }

  navigateToDetails(station: ContentItem): void {
    this.play(station)
  }

  play(station: ContentItem): void {
    if (this.setDirectPlayNav(station)) this.navigateToPlayer()
  }

  override openMiniPlayer(station: ContentItem): void {
    if (this.setDirectPlayNav(station)) Event.emit(OPEN_AUDIO_MINI_PLAYER_EVENT, { type: 'Radio' })
  }

  // Returns false for a station that isn't found in a category.
  setDirectPlayNav(station: ContentItem): boolean {
    beginMiniPlayerPress()
    const siblings = findCategorySiblings(this.type, station._id)
    if (!siblings) {
      showUnavailableToast()
      return false
    }
    this.setNavState({ item: station, ...siblings, ...findCurrentRadioProgram(station._id) })
    const { epgRadio } = epgStore.getState()
    if (epgRadio.length > 0 && !guideOfChannel(epgRadio, station._id)) void reloadEpgRadio()
    return true
  }

  protected override buildProgress(): WatchingProgress {
    return { kind: 'none' }
  }
}
