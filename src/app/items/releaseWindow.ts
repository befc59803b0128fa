// When an item may be shown in the customer's country.

import type { ContentItem } from '../../schemas/contentItem'
import { serviceTimeSeconds } from '../clocks/serviceClock'
import { customerCountry } from './ageRating'

type ScheduledItem = Pick<ContentItem, 'releaseschedules' | 'releaseschedule'>

export const getReleaseSchedule = (item: ScheduledItem, country: string | undefined) =>
  country ? (item.releaseschedules ?? item.releaseschedule)?.schedules?.find(({ iso3 }) => iso3 === country) : undefined

/** `now` in unix seconds. An item is available at the very second of its start and of its end. */
export function releaseState(item: ScheduledItem, now: number, country: string | undefined): 'HIDDEN' | 'AVAILABLE' {
  const schedule = getReleaseSchedule(item, country)
  const start = boundOf(schedule?.start)
  const end = boundOf(schedule?.end)
  return (start && now < start) || (end && now > end) ? 'HIDDEN' : 'AVAILABLE'
}

// Unix seconds as text. An empty text, "0" and anything that is no time bound nothing.
function boundOf(text: string | undefined): number | undefined {
  const seconds = Number(text)
  return Number.isFinite(seconds) && seconds > 0 ? seconds : undefined
}

export const isReleased = (item: ScheduledItem, now: number, country: string | undefined) =>
  releaseState(item, now, country) !== 'HIDDEN'

export const createReleaseFilter =
  (now = serviceTimeSeconds(), country = customerCountry()) =>
  (item: ScheduledItem | null | undefined): boolean =>
    !!item && isReleased(item, now, country)

export const filterReleaseWindow = <Item extends ScheduledItem>(items: readonly Item[] | null | undefined): Item[] =>
  (items ?? []).filter(createReleaseFilter())
