// Moves the rails of the types that a profile likes further up. They trade places among themselves: everything else on
// a screen stays where it is.
import { AFFINITY_CONSTANTS, isScoredType } from '../../../app/stores/affinity'
import { affinityStore } from '../../../app/stores/affinityStore'
import type { ScreenElement } from '../../../schemas/descriptor/elements'

const STAYING_KINDS = /^(actors|contributors|contributor_cards|filter|grid_list|menu|mixed|promo|\w+_multi)_rails$/

const isMoving = (kind: string) => kind.endsWith('_rails') && !STAYING_KINDS.test(kind)

/** Rails of the viewer's own lists, and those that follow the taste anyway. */
const STAYING = [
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

/** Nothing for an element that never moves. */
export function resolveRailContentType({ kind, styling: { content } }: ScreenElement): string | undefined {
  if (!isMoving(kind) || STAYING.includes(content?.type ?? '')) return undefined
  const listType = content?.list?.type ?? ''
  const type = ALIASES[listType] ?? listType
  return isScoredType(type) ? type : undefined
}

type KeyOf<Entry> = (entry: Entry) => string | undefined
type Scores = Readonly<Record<string, number>>

/** The elements that have a score, as they are to follow each other. */
function relaxSlots<Entry>(entries: readonly Entry[], keyOf: KeyOf<Entry>, scores: Scores) {
  const scored = entries.flatMap((entry, slot) => {
    const score = scores[keyOf(entry) ?? '']
    return score === undefined ? [] : { entry, slot, score }
  })
  const relaxed = [...scored]
  for (let next = 1; next < relaxed.length; next++) {
    const moving = relaxed[next]!
    let at = next
    while (at > 0 && moving.score > 0 && moving.score >= relaxed[at - 1]!.score * FACTOR) at--
    relaxed.splice(next, 1)
    relaxed.splice(at, 0, moving)
  }
  return scored.map(({ slot }, index) => ({ slot, entry: relaxed[index]!.entry }))
}

const FACTOR = 1 + AFFINITY_CONSTANTS.PROMOTION_MARGIN

export function reorderBySlots<Entry>(entries: Entry[], keyOf: KeyOf<Entry>, scores: Scores): Entry[] {
  const result = [...entries]
  for (const { slot, entry } of relaxSlots(entries, keyOf, scores)) result[slot] = entry
  return result
}

export const wouldReorder = <Entry>(entries: readonly Entry[], keyOf: KeyOf<Entry>, scores: Scores): boolean =>
  relaxSlots(entries, keyOf, scores).some(({ slot, entry }) => entries[slot] !== entry)

export function applyRailAffinity<Entry extends ScreenElement>(entries: Entry[]): Entry[] {
  const { ranked, applyEnabled, scores } = affinityStore.getState()
  return ranked && applyEnabled ? reorderBySlots(entries, resolveRailContentType, scores) : entries
}
