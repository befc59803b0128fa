// The items of a hero: those of its list, and the operator's slides.
import { useEffect, useMemo, useReducer, useState } from 'react'
import { useMinuteClock } from '../../../base/app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { OFFLINE_FALLBACK_MS, REQUEST_TIMEOUT_MS } from '../../../base/app/constants'
import { isTV } from '../../../base/app/device/platform'
import { isScheduleActive } from '../../../base/app/items/schedule'
import { withTimeout } from '../../../base/app/requests/withTimeout'
import { useIsCovered } from '../../../base/app/routes/page'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { viewerKey } from '../../../base/app/stores/viewer'
import type { HeroDescriptor } from '../../../base/schemas/descriptor/hero'
import { fetchContentList, type ListedItem } from '../../../services/content/catalogue/contentLists'
import { onListsLoadedLate } from '../../../services/content/catalogue/listFile'
import { mergeSlides, type SLIDE_CONTENT_TYPE, slideQualifiesForHero } from '../../../services/content/catalogue/slides'
import { useLateGuide } from '../../../services/content/guide/epgBundles'
import { heroProgram } from './heroProgram'
import { type HeroStyling, sanitizeHeroStyling } from './heroStyling'

export type ImageSlide = { _id: string; _contentType: typeof SLIDE_CONTENT_TYPE; url?: string; urlPortrait?: string }
export type HeroItem = ListedItem | ImageSlide

const NO_ITEMS: HeroItem[] = []

export const isImageSlide = (item: HeroItem): item is ImageSlide => item._contentType === 'Slide'

/** A list that fails to load, or takes too long, counts as empty. */
export async function getHeroData({ content, slides, scheduler }: Partial<HeroDescriptor>): Promise<HeroItem[]> {
  if (!isScheduleActive(scheduler, serviceTimeSeconds())) return []
  const { type, list } = content?.list ?? {}
  if (content?.type !== 'Content List' || !type || !list) return []
  const request = fetchContentList(type, list, { includeSubItems: true })
  // A television's page can't be used before its hero has loaded or counts as empty.
  const limit = isTV() ? OFFLINE_FALLBACK_MS : REQUEST_TIMEOUT_MS
  const items = (await withTimeout(request, limit).catch(() => undefined)) ?? []
  const shown = items.filter(item => item._contentType !== 'Channels' || heroProgram(item, serviceTimeSeconds()))
  return mergeSlides(shown, slides?.filter(slideQualifiesForHero))
}

/** Without `data`, the items are still loading. While the schedule hides the hero, `data` is empty. */
export function useHeroData(descriptor: HeroDescriptor | undefined): { data?: HeroItem[]; styling: HeroStyling } {
  const viewer = useProfileStore(viewerKey)
  const [initialDescriptor] = useState(descriptor)
  const request = useMemo(
    () => ({ viewer, styling: sanitizeHeroStyling(initialDescriptor) }),
    [initialDescriptor, viewer],
  )
  const [result, setResult] = useState<{ request: object; data: HeroItem[] }>()
  const loadedAt = useContentStore(state => state.dataLoadedTimestamp)
  const guide = useLateGuide()
  const isCovered = useIsCovered()
  const isDue = useMinuteClock(now => isScheduleActive(initialDescriptor?.scheduler, now))
  const [isShown, setShown] = useState(isDue)
  // The end of the schedule alone doesn't remove the hero from the visible page.
  if (isCovered && isShown !== isDue) setShown(isDue)
  const lacksTitles = result?.data.every(isImageSlide) === true
  const [lateLists, countLate] = useReducer((count: number) => count + 1, 0)
  useEffect(() => (lacksTitles ? onListsLoadedLate(countLate) : undefined), [lacksTitles])
  const isLeftWithoutTitles = isCovered && lacksTitles
  // biome-ignore lint/correctness/useExhaustiveDependencies: each load of the catalogue or the guide may bring other titles
  useEffect(() => {
    let isCurrent = true
    getHeroData(request.styling).then(data => {
      // If the list fails to load, the titles that are shown stay.
      const hasTitles = !data.every(isImageSlide)
      if (isCurrent) setResult(shown => (shown?.request === request && !hasTitles ? shown : { request, data }))
    })
    return () => {
      isCurrent = false
    }
  }, [request, loadedAt, guide, isLeftWithoutTitles, lateLists])
  const data = result?.request === request ? result.data : undefined
  return { data: isShown ? data : NO_ITEMS, styling: request.styling }
}
