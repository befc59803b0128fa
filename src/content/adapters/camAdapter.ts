// A camera has no details page and no guide: whatever opens it plays it.
import { serviceTimeMs } from '../../app/clocks/serviceClock'
import { showUnavailableToast } from '../../app/items/showUnavailableToast'
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'
import { findCamIndexAndCategoryIndex, findCataloguePosition } from '../catalogue/itemPosition'
import { BaseContentAdapter, type WatchingProgress } from './baseContentAdapter'

// The player's bar shows the hour of the clock.
function programOfThisHour(): EpgProgram {
  // `setMinutes` gives milliseconds, hence the division. At 14:37:20 local time the programme runs
  // from 14:00:00 to 15:00:00.
  const s = new Date(serviceTimeMs()).setMinutes(0, 0, 0) / 1000
  const texts = { i: '', n: '', d: '', m: '', r: '', l: '', p: '' }
  return { ...texts, s, e: s + 3600, mt: { cr: { ac: [] }, ge: [], ye: '' }, cu: false, ge: [] }
}

export class CamAdapter extends BaseContentAdapter<'Cams'> {
  readonly type = 'Cams'
  readonly uiConfig = {
    ...this.baseUIConfig,
    ppvDisplayName: 'Cam',
  }

  navigateToDetails(cam: ContentItem): void {
    this.play(cam)
  }

  play(cam: ContentItem): void {
    // The player needs the camera's place in the catalogue, so one that stands in no category
    // can't play, even though its record is at hand.
    const place = findCataloguePosition(findCamIndexAndCategoryIndex, this.getHydratedBundles().categories, cam._id)
    if (!place) {
      showUnavailableToast()
      return
    }
    // Written before the player opens. The made-up programme belongs to no guide, which is why the
    // index is -1 and the list empty.
    this.setNavState({ item: cam, ...place, program: programOfThisHour(), programIndex: -1, programList: [] })
    this.navigateToPlayer()
  }

  protected override watchedPart(): WatchingProgress {
    return { kind: 'none' }
  }
}
