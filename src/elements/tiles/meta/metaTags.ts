// Short facts about a title or programme, such as its year or its times.
import { customerCountry } from '../../../base/app/items/ageRating'
import { useAuthStore } from '../../../base/app/stores/authStore'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { formatUnixDate } from '../../../base/app/texts/formatUnixDate'
import type { EpgProgram } from '../../../base/schemas/epg'
import { isPlainObject, recordsOf } from '../../../base/schemas/values'

export type MetaTag = { type: 'time_range' | 'released' | 'runtime' | 'rating' | 'parental'; label: string }

type Dated = { released?: unknown; rating?: unknown }
type Times = Pick<EpgProgram, 's' | 'e'>
type Item = Dated & { runtime?: unknown; parental?: unknown; seasons?: readonly Dated[]; program?: Times | null }

/** `type` is the name of a details page or of a content type. */
type Subject = { type: string; item?: Item | null; program?: Times | null; seasonIndex?: number }
type Viewer = { clock: string; country?: string }

/**
 * `description.ts` uses the same list to decide whether the texts come from a programme, so a
 * change here affects them too.
 */
export const PROGRAM_TYPES = ['Program', 'Recording', 'Channels']
const ON_DEMAND_TYPES = ['Movie', 'Course', 'Short', 'Seasons', 'Movies', 'Courses', 'Shorts', 'Series']

/** The item's age rating in a country, which is given by its three-letter code. */
export function resolveHeroParentalLabel(item: Pick<Item, 'parental'> | null | undefined, country: string | undefined) {
  if (!country || !isPlainObject(item?.parental)) return undefined
  // Codes must match exactly; a country without an entry gives undefined, not another country's
  // rating.
  const rating = recordsOf(item.parental.ratings).find(({ iso3 }) => iso3 === country)?.rating
  return rating ? String(rating) : undefined
}

function runtimeLabel(runtime: unknown): string | undefined {
  const minutes = Math.floor(Number(runtime))
  // Zero and empty values count as unknown, and the negated comparison also rejects NaN, which
  // `minutes < 0` would let through.
  if (!runtime || !(minutes >= 0)) return undefined
  // The minutes are padded to two digits: 95 gives `1h:35m` and 65 gives `1h:05m`.
  return `${Math.floor(minutes / 60) % 24}h:${String(minutes % 60).padStart(2, '0')}m`
}

/**
 * Only the start carries the date; the end is a bare time in the viewer's clock format.
 */
const timeRange = ({ s, e }: Times, clock: string) =>
  `${formatUnixDate(s, `ll ${clock}`)} - ${formatUnixDate(e, clock)}`

export function metaTags({ type, item, program, seasonIndex = 0 }: Subject, { clock, country }: Viewer): MetaTag[] {
  const shownProgram = program ?? item?.program
  if (shownProgram && PROGRAM_TYPES.includes(type))
    return [{ type: 'time_range', label: timeRange(shownProgram, clock) }]
  if (!item || !ON_DEMAND_TYPES.includes(type)) return []
  // For a season, year and rating come from the season itself, while runtime and parental rating
  // stay those of the whole title. An index out of range just leaves the first two out.
  const dated = type === 'Seasons' ? item.seasons?.[seasonIndex] : item
  // The general parental rating must precede the country's, because `useFacts` takes the first tag
  // of a type.
  const facts: [MetaTag['type'], unknown][] = [
    ['released', dated?.released],
    ['runtime', runtimeLabel(item.runtime)],
    ['rating', dated?.rating],
    ['parental', isPlainObject(item.parental) && item.parental.rating],
    ['parental', resolveHeroParentalLabel(item, country)],
  ]
  // Drops missing, empty and zero values, so a rating of 0 yields no tag.
  return facts.filter(([, value]) => value).map(([type, value]) => ({ type, label: String(value) }))
}

/**
 * The selector ignores the store's state; a change in the store only prompts a new reading of the
 * country.
 */
export const useBillingCountry = () => useAuthStore(() => customerCountry())

export function useMetaTags(subject: Subject): { tags: MetaTag[] } {
  const clock = useDeviceStore(state => state.clockSetting)
  return { tags: metaTags(subject, { clock, country: useBillingCountry() }) }
}
