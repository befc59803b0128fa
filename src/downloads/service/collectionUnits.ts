// What an album, a series or a course consists of.
import type { MediaAsset } from './availability'

export type Unit = MediaAsset & { images?: object | null; duration?: unknown }
type Season = { episodes?: readonly Unit[] | null }
type Lists = Partial<
  Record<'songs' | 'episodes' | 'chapters' | 'lessons' | 'items' | 'contentItems', readonly Unit[] | null>
> & { seasons?: readonly Season[] | null }

/** With a season's place, only that one. A film has none. */
export function unitsOf(collection: object, seasonIndex?: number): Unit[] {
  const { songs, episodes, chapters, lessons, items, contentItems, seasons } = collection as Lists
  const chosen = seasonIndex === undefined ? seasons : seasons?.slice(seasonIndex, seasonIndex + 1)
  const ofSeasons = (chosen ?? []).flatMap(season => season.episodes ?? [])
  return [songs, episodes, chapters, lessons, items, contentItems, ofSeasons].flatMap(list => list ?? [])
}
