// The base class for albums, podcasts, audiobooks and the operator's playlists. The catalogue may list them without
// their units.
import { OPEN_AUDIO_MINI_PLAYER_EVENT } from '../../../../base/app/constants'
import { Event } from '../../../../base/app/event'
import { Navigation } from '../../../../base/app/routes/navigation'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { awaitUnlessSuperseded, beginMiniPlayerPress, supportsMiniPlayer } from '../../playback/miniPlayerPress'
import { BaseContentAdapter } from '../baseContentAdapter'

export abstract class CollectionAdapter<
  Type extends 'Albums' | 'Podcasts' | 'Audiobooks' | 'Playlists',
> extends BaseContentAdapter<Type> {
  protected get unitsKey() {
    return this.config.unitsKey
  }

  protected abstract select(item: ContentItem): void

  // Selects the collection, and the unit with which its playback begins.
  abstract setDirectPlayNav(item: ContentItem): void

  // Pushes a page, because an open page of the same type may show another collection.
  navigateToDetails(item: ContentItem): void {
    this.select(item)
    Navigation.push(this.detailsRoute, { contentId: item._id })
  }

  override navigateToDetailsFromPlayer(item: ContentItem): void {
    this.select(item)
    Navigation.replace(this.detailsRoute, { contentId: item._id }, true)
  }

  play(item: ContentItem): void {
    void this.start(item, 'player')
  }

  override openMiniPlayer(item: ContentItem): void {
    void this.start(item, 'mini')
  }

  // Plays at once if the units are loaded. A collection without anything to play opens its details.
  protected async start(item: ContentItem, mode: 'player' | 'mini'): Promise<void> {
    beginMiniPlayerPress()
    const full = item[this.unitsKey]?.length ? item : await this.fetchForPress(item._id, mode === 'mini')
    if (full === 'overtaken') return
    if (!full?.[this.unitsKey]?.length) return this.navigateToDetails(item)
    this.setDirectPlayNav(full)
    this.open(mode)
  }

  // If the viewer goes to another page meanwhile, the press is cancelled, unless it opens the mini player and there is
  // something to play.
  protected fetchForPress(
    id: string,
    isForMini = false,
    unitId?: string,
  ): Promise<ContentItem | undefined | 'overtaken'> {
    const isWanted = (unit: { _id: string }) => unitId === undefined || unit._id === unitId
    return awaitUnlessSuperseded(
      this.fetchDetails(id),
      item => isForMini && supportsMiniPlayer() && Boolean(item?.[this.unitsKey]?.some(isWanted)),
    )
  }

  // Plays the unit that the navigation state has selected.
  protected open(mode: 'player' | 'mini'): void {
    if (mode === 'player') this.navigateToPlayer()
    else Event.emit(OPEN_AUDIO_MINI_PLAYER_EVENT, { type: this.config.audioType })
  }
}
