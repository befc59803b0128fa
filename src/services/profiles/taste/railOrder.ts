// Sorts a screen's rails by the content types that a profile likes. Elements without a score keep their slots.
import { AFFINITY_CONSTANTS, isScoredType } from '../../../base/app/stores/affinity'
import { affinityStore } from '../../../base/app/stores/affinityStore'
import type { ScreenElement } from '../../../base/schemas/descriptor/elements'

const FIXED_KINDS = /^(actors|contributors|contributor_cards|filter|grid_list|menu|mixed|promo|\w+_multi)_rails$/

const isSortable = (kind: string) => kind.endsWith('_rails') && !FIXED_KINDS.test(kind)

/** The sources of rails that keep their slot. */
const FIXED_SOURCES = [
  'Watched',
  'Favorites',
  'Downloads',
  'Recommended',
  'Because You Watched',
  'Popular Searches',
  'Search',
  'Purchased',
  'Rented',
  'AppsAndroidTV',
]

const ALIASES: Record<string, string | undefined> = { Radio: 'Radios', Music: 'Albums', Feeds: 'RSSFeeds' }

/** The content type whose score sorts an element. Undefined for elements that keep their slot. */
export function resolveRailContentType({ kind, styling: { content } }: ScreenElement): string | undefined {
  if (!isSortable(kind) || FIXED_SOURCES.includes(content?.type ?? '')) return undefined
  const listType = content?.list?.type ?? ''
  const type = ALIASES[listType] ?? listType
  return isScoredType(type) ? type : undefined
}

type KeyOf<Entry> = (entry: Entry) => string | undefined
type Scores = Readonly<Record<string, number>>

/** The elements with a score, in their new sequence. */
function sortScored<Entry>(entries: readonly Entry[], keyOf: KeyOf<Entry>, scores: Scores) {
  const scored = entries.flatMap((entry, slot) => {
    const score = scores[keyOf(entry) ?? '']
    return score === undefined ? [] : { entry, slot, score }
  })
  const sorted = [...scored]
  for (let next = 1; next < sorted.length; next++) {
    const moving = sorted[next]!
    let target = next
    while (target > 0 && moving.score > 0 && moving.score >= sorted[target - 1]!.score * PROMOTION_FACTOR) target--
    sorted.splice(next, 1)
    sorted.splice(target, 0, moving)
  }
  return scored.map(({ slot }, index) => ({ slot, entry: sorted[index]!.entry }))
}

const PROMOTION_FACTOR = 1 + AFFINITY_CONSTANTS.PROMOTION_MARGIN

export function reorderBySlots<Entry>(entries: Entry[], keyOf: KeyOf<Entry>, scores: Scores): Entry[] {
  const result = [...entries]
  for (const { slot, entry } of sortScored(entries, keyOf, scores)) result[slot] = entry
  return result
}

export const wouldReorder = <Entry>(entries: readonly Entry[], keyOf: KeyOf<Entry>, scores: Scores): boolean =>
  sortScored(entries, keyOf, scores).some(({ slot, entry }) => entries[slot] !== entry)

export function applyRailAffinity<Entry extends ScreenElement>(entries: Entry[]): Entry[] {
  const { ranked, applyEnabled, scores } = affinityStore.getState()
  return ranked && applyEnabled ? reorderBySlots(entries, resolveRailContentType, scores) : entries
}
