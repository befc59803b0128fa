// What albums, podcasts, audiobooks and the operator's playlists have in common: their units play, not they themselves,
// and the catalogue may hold them without their units.
import { OPEN_AUDIO_MINI_PLAYER_EVENT } from '../../../app/constants'
import { Event } from '../../../app/event'
import { Navigation } from '../../../app/routes/navigation'
import type { ContentItem } from '../../../schemas/contentItem'
import { awaitUnlessSuperseded, beginMiniPlayerPress, hasMiniPlayer } from '../../playback/miniPlayerPress'
import { BaseContentAdapter } from '../baseContentAdapter'

export abstract class CollectionAdapter<
  Type extends 'Albums' | 'Podcasts' | 'Audiobooks' | 'Playlists',
> extends BaseContentAdapter<Type> {
  protected get unitsKey() {
    return this.config.unitsKey
  }

  // Names the unit that a press on the whole collection plays.
  abstract setDirectPlayNav(item: ContentItem): void

  play(item: ContentItem): void {
    void this.start(item, 'player')
  }

  override openMiniPlayer(item: ContentItem): void {
    void this.start(item, 'mini')
  }

  // One that has its units starts at once, and one that has none to play opens its details.
  protected async start(item: ContentItem, mode: 'player' | 'mini'): Promise<void> {
    beginMiniPlayerPress()
    const full = item[this.unitsKey]?.length ? item : await this.fetchForPress(item._id, mode === 'mini')
    if (full === 'overtaken') return
    if (!full?.[this.unitsKey]?.length) return this.navigateToDetails(item)
    this.setDirectPlayNav(full)
    this.open(mode)
  }

  // The mini player starts on any page, if there is something to play: this unit, or any.
  protected fetchForPress(
    id: string,
    isForMini = false,
    unitId?: string,
  ): Promise<ContentItem | undefined | 'overtaken'> {
    const isWanted = (unit: { _id: string }) => unitId === undefined || unit._id === unitId
    return awaitUnlessSuperseded(
      this.fetchDetails(id),
      item => isForMini && hasMiniPlayer() && Boolean(item?.[this.unitsKey]?.some(isWanted)),
    )
  }

  // Plays what the navigation state names.
  protected open(mode: 'player' | 'mini'): void {
    if (mode === 'player') this.navigateToPlayer()
    else Event.emit(OPEN_AUDIO_MINI_PLAYER_EVENT, { type: this.config.audioType })
  }

  // Of the collection that the navigation state names. Pages of one kind can lie on top of each other.
  protected openDetails(replaces: boolean): void {
    const params = { contentId: this.getNavState().item?._id }
    if (replaces) Navigation.replace(this.detailsRoute, params, true)
    else Navigation.push(this.detailsRoute, params)
  }
}
