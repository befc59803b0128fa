// The adapter of live cameras, which have neither a details page nor a guide.
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { showUnavailableToast } from '../../../base/app/items/showUnavailableToast'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { findCategorySiblings } from '../catalogue/itemIndexes'
import { BaseContentAdapter, type WatchingProgress } from './baseContentAdapter'

// A placeholder programme that lasts for the current hour.
function programOfThisHour(): EpgProgram {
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
    const siblings = findCategorySiblings(this.type, cam._id)
    if (!siblings) {
      showUnavailableToast()
      return
    }
    this.setNavState({ item: cam, ...siblings, program: programOfThisHour(), programIndex: -1, programList: [] })
    this.navigateToPlayer()
  }

  protected override buildProgress(): WatchingProgress {
    return { kind: 'none' }
  }
}
