// Writes the state of an ad break into the player store.

import { isWebBased } from '../../../base/app/device/platform'
import type { AdBreakProgress } from '../../../base/app/stores/playerStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import { appState } from '../../../base/host/appState'
import type { AdEventDetails, AdEventType } from '../media/mediaTypes'
import { onPlayerEvents, type PlayerHandle } from './playerHandle'

const PLAYED_SHARES: Partial<Record<AdEventType, number>> = {
  adfirstquartile: 0.25,
  admidpoint: 0.5,
  adthirdquartile: 0.75,
  adend: 1,
  adskip: 1,
}

const validSeconds = (value: number | undefined) => (Number.isFinite(value) && value! >= 0 ? value : undefined)

/** Returns the progress of the ad break after an event. */
function mapTheoAdEvent(
  adBreak: AdBreakProgress | null,
  subType: AdEventType,
  ad: AdEventDetails,
): AdBreakProgress | null {
  switch (subType) {
    case 'adbreakbegin':
      return { totalAds: ad.totalAds || undefined }
    case 'adbegin':
      return {
        ...adBreak,
        adPosition: (adBreak?.adPosition ?? 0) + 1,
        duration: validSeconds(ad.duration),
        currentTime: 0,
        skippable: false,
      }
    case 'updateadbreak': {
      const duration = validSeconds(ad.maxDuration) ?? adBreak?.duration
      const remaining = validSeconds(ad.remainingDuration)
      const isKnown = duration !== undefined && remaining !== undefined
      const currentTime = isKnown ? Math.max(0, duration - remaining) : adBreak?.currentTime
      return { ...adBreak, duration, currentTime, skippable: ad.skippable }
    }
    case 'adbreakend':
      return null
    default:
      return adBreak?.duration === undefined
        ? adBreak
        : { ...adBreak, currentTime: adBreak.duration * PLAYED_SHARES[subType]! }
  }
}

/** The returned function needn't reset the store: a core that is destroyed ends its ad break first. */
export function publishAdProgress(handle: PlayerHandle) {
  let hasResumed = false
  return onPlayerEvents(handle, {
    adevent({ subType, ad }) {
      if (subType === 'adbreakbegin') hasResumed = false
      const adBreak = mapTheoAdEvent(playerStore.getState().adBreak, subType, ad)
      if (subType === 'adbreakend') {
        playerStore.setState({ adsPlaying: false, adBreak, showControls: !isWebBased() })
      } else if (subType === 'adbegin' || subType === 'adbreakbegin') {
        playerStore.setState({ adsPlaying: true, adBreak, showControls: false })
      } else playerStore.setState({ adBreak })
    },
    /** Resumes a paused ad at most once in a break: a second pause may have a reason, such as a call. */
    pause() {
      const { adsPlaying, pausedIntentionally } = playerStore.getState()
      if (!adsPlaying || pausedIntentionally || hasResumed || appState() === 'background') return
      hasResumed = true
      handle.play()
    },
  })
}
