// Sorts reels by the profile's taste, or at random if there is none.
import type { Reel } from './reel'

/** The weights of genres and tags, by their names in the viewer's language. */
export type TasteByName = ReadonlyMap<string, number>

/** In ranked lists that are longer than this, about one in this many reels is a random pick. */
const RANK_EXPLORE_STRIDE = 7

type Texts = readonly { l?: string; t?: string }[]

/** The names of the reel's genres and tags, without duplicates. */
export function collectGenreTagNames({ genres, tags, contentItems }: Partial<Reel>, language: string): string[] {
  const inLanguage = (texts: Texts | undefined) => (texts ?? []).flatMap(({ l, t }) => (l === language && t ? t : []))
  return [
    ...new Set([
      ...(genres ?? []).flatMap(genre => inLanguage(genre).slice(0, 1)),
      ...inLanguage(tags),
      ...(contentItems ?? []).flatMap(episode => inLanguage(episode.tags)),
    ]),
  ]
}

const scoreContainer = (reel: Reel, taste: TasteByName, language: string): number =>
  collectGenreTagNames(reel, language).reduce((sum, name) => sum + (taste.get(name) ?? 0), 0)

function swap<Item>(list: Item[], one: number, other: number): void {
  const previous = list[one]!
  list[one] = list[other]!
  list[other] = previous
}

/** `random` returns numbers from 0 up to, but not including, 1. */
function shuffle<Item>(list: readonly Item[], random: () => number = Math.random): Item[] {
  const shuffled = [...list]
  for (let last = shuffled.length - 1; last > 0; last--) swap(shuffled, last, Math.floor(random() * (last + 1)))
  return shuffled
}

export function rankContainers(
  reels: readonly Reel[],
  taste: TasteByName,
  watchedIds: ReadonlySet<string>,
  language: string,
  random: () => number = Math.random,
): Reel[] {
  if (taste.size === 0) return shuffle(reels, random)
  const ranked = reels
    .map(reel => ({ reel, isWatched: watchedIds.has(reel._id), score: scoreContainer(reel, taste, language) }))
    .sort((one, other) => Number(one.isWatched) - Number(other.isWatched) || other.score - one.score)
    .map(({ reel }) => reel)
  if (ranked.length <= RANK_EXPLORE_STRIDE) return ranked
  for (let index = 0; index + 1 < ranked.length; index += RANK_EXPLORE_STRIDE) {
    swap(ranked, index, index + 1 + Math.floor(random() * (ranked.length - index - 1)))
  }
  return ranked
}
