import dayjs from 'dayjs'
import { getReleaseSchedule } from '../../../base/app/items/releaseWindow'
import { appStore } from '../../../base/app/stores/appStore'
import type { ContentItem } from '../../../base/schemas/contentItem'

export type RibbonedItem = Pick<ContentItem, 'ribbons' | 'releaseschedule' | 'releaseschedules' | 'upsell'>

/** `duration` is in days. */
export type ItemRibbon = NonNullable<ContentItem['ribbons']>[number] & {
  duration?: unknown
  start?: unknown
  end?: unknown
}

const days = (ribbon: ItemRibbon) => Number(ribbon.duration) || 0

const longest = (ribbons: ItemRibbon[], type: string) =>
  ribbons.filter(ribbon => ribbon.type === type).sort((a, b) => days(b) - days(a))[0]

/** Adds calendar days, which may have 23 or 25 hours. */
const daysAfter = (time: unknown, count: number) => dayjs.unix(Number(time)).add(count, 'day').unix()

/** `now` is in unix seconds. */
export function chooseItemRibbon(item: RibbonedItem, now: number, country: string | undefined): ItemRibbon | undefined {
  const ribbons: ItemRibbon[] = item.ribbons ?? []
  const { start, end } = getReleaseSchedule(item, country) ?? {}

  const newlyAdded = longest(ribbons, 'NEWLY_ADDED')
  if (newlyAdded && now <= daysAfter(start, days(newlyAdded))) return newlyAdded

  const lastChance = longest(ribbons, 'LAST_CHANCE')
  if (lastChance && daysAfter(end, -days(lastChance)) <= now && now <= Number(end)) return lastChance

  return ribbons.find(ribbon => ribbon.type === 'FREE_TEXT' && Number(ribbon.start) <= now && now <= Number(ribbon.end))
}

/** The text in the given language, else the first that isn't empty. */
export const ribbonText = (texts: ItemRibbon['texts'], language: string): string | undefined =>
  texts?.[language] || Object.values(texts ?? {}).find(Boolean)

export const isUpsellRibbonItem = (item: Pick<RibbonedItem, 'upsell'> | undefined): boolean =>
  Boolean(item?.upsell && appStore.getState().application.theme?.upsell_ribbon?.show_ribbon)
