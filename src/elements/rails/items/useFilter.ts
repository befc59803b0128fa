// Loads, filters and sorts the elements of a descriptor's screen.

import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import { useJitteredClock } from '../../../base/app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { shallowEqualLists } from '../../../base/app/items/shallowEqualLists'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useAuthStore } from '../../../base/app/stores/authStore'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { viewerKey } from '../../../base/app/stores/viewer'
import type { ScreenElement } from '../../../base/schemas/descriptor/elements'
import { useDownloads } from '../../../services/downloads/useDownloads'
import { isReviewAccount } from '../../../services/menus/availability'
import { scheduleSignature } from './elementVisibility'
import { type LoadedScreen, ScreenLoader } from './screenLoader'

const NOTHING_YET: LoadedScreen = { filteredElements: [], hasResolved: false }

/** A new `refreshNonce` reads the rails' items again, and reloads the ads. */
export function useFilter(elements: readonly ScreenElement[], contentId = '', refreshNonce = 0): LoadedScreen {
  const screenName = useCurrentScreenName()
  const userId = useAuthStore(state => state.userId)
  const viewer = useProfileStore(viewerKey)
  const menus = useAppStore(state => state.application.menus)
  const providerLogos = useContentStore(state => state.providerLogos)
  const downloads = useDownloads()
  const schedule = useJitteredClock(now => scheduleSignature(elements, now))

  // biome-ignore lint/correctness/useExhaustiveDependencies: data that was loaded for one viewer must not be shown to another
  const loader = useMemo(() => new ScreenLoader(), [userId, viewer])
  const [shown, setShown] = useState({ loader, filled: NOTHING_YET })

  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these may change what the rails hold
  const dataVersion = useMemo(() => ({}), [loader, elements, contentId, refreshNonce, menus, providerLogos, downloads])
  const start = useEffectEvent(() => {
    const now = serviceTimeSeconds()
    const isReview = isReviewAccount(userId)
    const page = {
      screenName,
      contentId,
      downloads,
      menus: menus ?? [],
      isReview,
      now,
      visit: refreshNonce,
      dataVersion,
    }
    return loader.start(elements, page, filled =>
      setShown(before => (before.loader === loader && isSame(before.filled, filled) ? before : { loader, filled })),
    )
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: rails appear and disappear with their schedule
  useEffect(() => start(), [dataVersion, schedule])

  return shown.loader === loader ? shown.filled : NOTHING_YET
}

const isSame = (one: LoadedScreen, other: LoadedScreen) =>
  one.hasResolved === other.hasResolved && shallowEqualLists(one.filteredElements, other.filteredElements)
