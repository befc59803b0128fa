// Recommends titles from the catalogue, which is searched in slices to keep the page responsive.
import { findContentAdapter } from '../../../base/app/items/contentAdapters'
import { runInSlices } from '../../../base/app/performance/timeSlicing'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { createVisibilityFilter } from '../../content/visibleItems'
import { readRecommendations, tagAndGenreNames } from './tally'

const catalogueOf = (contentType: string): ReadonlyMap<string, ContentItem> =>
  findContentAdapter(contentType)?.getFlatList() ?? new Map()

/** Returns the visible items with one of the genres or tags, each with the genre or else the tag that matched. */
function* pick(items: Iterable<ContentItem>, genres: ReadonlySet<string>, tags: ReadonlySet<string>) {
  const isVisible = createVisibilityFilter()
  const picked: { item: ContentItem; name: string }[] = []
  for (const item of items) {
    yield
    const names = tagAndGenreNames(item)
    const name = names.genres.find(genre => genres.has(genre)) ?? names.tags.find(tag => tags.has(tag))
    if (name !== undefined && isVisible(item)) picked.push({ item, name })
  }
  return picked
}

/** Titles with genres or tags that the profile has played. */
export async function getRecommendedContentByType(contentType: string): Promise<ContentItem[]> {
  const tally = new Map((await readRecommendations(contentType)).map(({ name, count }) => [name, count]))
  if (tally.size === 0) return []
  const names = new Set(tally.keys())
  const picked = await runInSlices(pick(catalogueOf(contentType).values(), names, names))
  const countOf = ({ name }: { name: string }) => tally.get(name) ?? 0
  return picked.sort((one, other) => countOf(other) - countOf(one)).map(({ item }) => item)
}

/** Keeps the random sequence of titles the same between calls. */
const randomKeys = new Map<string, number>()

/** Titles that share a genre or a tag with the given one, in random sequence. */
export async function getWatchlistRecommendations(seed: {
  contentType: string
  contentId: string
}): Promise<ContentItem[]> {
  const catalogue = catalogueOf(seed.contentType)
  const item = catalogue.get(seed.contentId)
  if (!item || !deviceStore.getState().isConnectedToNetwork) return []
  const { genres, tags } = tagAndGenreNames(item)
  if (genres.length + tags.length === 0) return []
  const picked = await runInSlices(pick(catalogue.values(), new Set(genres), new Set(tags)))
  const others = picked.flatMap(({ item }) => (item._id === seed.contentId ? [] : item))
  for (const { _id } of others) if (!randomKeys.has(_id)) randomKeys.set(_id, Math.random())
  const randomKeyOf = ({ _id }: ContentItem) => randomKeys.get(_id) ?? 0
  return others.sort((one, other) => randomKeyOf(one) - randomKeyOf(other))
}
