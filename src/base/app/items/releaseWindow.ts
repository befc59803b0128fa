// Checks the release dates of items in the customer's country.

import type { ContentItem } from '../../schemas/contentItem'
import { serviceTimeSeconds } from '../clocks/serviceClock'
import { customerCountry } from './ageRating'

type ScheduledItem = Pick<ContentItem, 'releaseschedules' | 'releaseschedule'>

/**
 * If `releaseschedules` is present, `releaseschedule` isn't consulted, even when the former has no
 * entry for the country.
 */
export const getReleaseSchedule = (item: ScheduledItem, country: string | undefined) =>
  country ? (item.releaseschedules ?? item.releaseschedule)?.schedules?.find(({ iso3 }) => iso3 === country) : undefined

/** `now` is in unix seconds. */
export function releaseState(item: ScheduledItem, now: number, country: string | undefined): 'HIDDEN' | 'AVAILABLE' {
  const schedule = getReleaseSchedule(item, country)
  const start = limitOf(schedule?.start)
  const end = limitOf(schedule?.end)
  // Both limits are inclusive: from 1000 to 2000, an item is available at 1000 and at 2000, but
  // hidden at 999 and 2001. A missing limit skips its check.
  return (start && now < start) || (end && now > end) ? 'HIDDEN' : 'AVAILABLE'
}

// An empty string, "0" or an invalid time means no limit.
function limitOf(text: string | undefined): number | undefined {
  const seconds = Number(text)
  return Number.isFinite(seconds) && seconds > 0 ? seconds : undefined
}

export const isReleased = (item: ScheduledItem, now: number, country: string | undefined) =>
  releaseState(item, now, country) !== 'HIDDEN'

/**
 * Time and country are fixed when the filter is created, so a whole list is judged by the same
 * moment. A filter that is kept doesn't notice later changes.
 */
export const createReleaseFilter =
  (now = serviceTimeSeconds(), country = customerCountry()) =>
  (item: ScheduledItem | null | undefined): boolean =>
    !!item && isReleased(item, now, country)

export const filterReleaseWindow = <Item extends ScheduledItem>(items: readonly Item[] | null | undefined): Item[] =>
  (items ?? []).filter(createReleaseFilter())
