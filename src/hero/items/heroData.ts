// The items of a hero: its list, channels only while they are on air, and the operator's slides among them.
import { useEffect, useMemo, useReducer, useState } from 'react'
import { useMinuteClock } from '../../app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { REQUEST_TIMEOUT_MS } from '../../app/constants'
import { isScheduleActive } from '../../app/items/schedule'
import { useIsCovered } from '../../app/routes/page'
import { useContentStore } from '../../app/stores/contentStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { viewerKey } from '../../app/stores/viewer'
import { fetchContentList, type ListedItem } from '../../content/catalogue/contentLists'
import { onListsLoadedLate } from '../../content/catalogue/listFile'
import { mergeSlides, type SLIDE_CONTENT_TYPE, slideQualifiesForHero } from '../../content/catalogue/slides'
import type { HeroDescriptor } from '../../schemas/descriptor/hero'
import { heroProgram } from './heroProgram'
import { type HeroStyling, sanitizeHeroStyling } from './heroStyling'

export type HeroSlide = { _id: string; _contentType: typeof SLIDE_CONTENT_TYPE; url?: string; urlPortrait?: string }
export type HeroItem = ListedItem | HeroSlide

const NOTHING: HeroItem[] = []

export const isHeroSlide = (item: HeroItem): item is HeroSlide => item._contentType === 'Slide'

/** Never fails: a list that can't be had in time is empty, and so is a hero outside its window. */
export async function getHeroData({ content, slides, scheduler }: Partial<HeroDescriptor>): Promise<HeroItem[]> {
  if (!isScheduleActive(scheduler, serviceTimeSeconds())) return []
  const { type, list } = content?.list ?? {}
  if (content?.type !== 'Content List' || !type || !list) return []
  const items = await new Promise<ListedItem[]>(resolve => {
    const limit = setTimeout(resolve, REQUEST_TIMEOUT_MS, [])
    fetchContentList(type, list, { includeSubItems: true })
      .then(resolve, () => resolve([]))
      .finally(() => clearTimeout(limit))
  })
  const shown = items.filter(item => item._contentType !== 'Channels' || heroProgram(item, serviceTimeSeconds()))
  return mergeSlides(shown, slides?.filter(slideQualifiesForHero))
}

/**
 * No `data` until the list has answered. Each load of the catalogue brings it anew, unless it comes without titles. A hero
 * without any asks again when the viewer leaves the page or returns to it.
 */
export function useHeroData(described: HeroDescriptor | undefined): { data?: HeroItem[]; styling: HeroStyling } {
  const viewer = useProfileStore(viewerKey)
  const [first] = useState(described)
  const request = useMemo(() => ({ viewer, styling: sanitizeHeroStyling(first) }), [first, viewer])
  const [answer, setAnswer] = useState<{ request: object; data: HeroItem[] }>()
  const loadedAt = useContentStore(state => state.dataLoadedTimestamp)
  const isCovered = useIsCovered()
  const isDue = useMinuteClock(now => isScheduleActive(first?.scheduler, now))
  const [isShown, show] = useState(isDue)
  // It neither comes nor goes while the viewer is on its page.
  if (isCovered && isShown !== isDue) show(isDue)
  const lacksTitles = answer?.data.every(isHeroSlide) === true
  const [lateLists, countLate] = useReducer((count: number) => count + 1, 0)
  useEffect(() => (lacksTitles ? onListsLoadedLate(countLate) : undefined), [lacksTitles])
  const isLeftWithoutTitles = isCovered && lacksTitles
  // biome-ignore lint/correctness/useExhaustiveDependencies: each load of the catalogue may bring other titles
  useEffect(() => {
    let isCurrent = true
    getHeroData(request.styling).then(data => {
      // A list that can't be had leaves the operator's slides alone in the hero.
      const hasTitles = !data.every(isHeroSlide)
      if (isCurrent) setAnswer(shown => (shown?.request === request && !hasTitles ? shown : { request, data }))
    })
    return () => {
      isCurrent = false
    }
  }, [request, loadedAt, isLeftWithoutTitles, lateLists])
  const data = answer?.request === request ? answer.data : undefined
  return { data: isShown ? data : NOTHING, styling: request.styling }
}
