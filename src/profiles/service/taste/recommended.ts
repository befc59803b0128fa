// Titles that a profile may like, picked from the whole catalogue. That may be long, so the page stays alive meanwhile.
import { findContentAdapter } from '../../../app/items/contentAdapters'
import { runInSlices } from '../../../app/performance/timeSlicing'
import { deviceStore } from '../../../app/stores/deviceStore'
import { createVisibilityFilter } from '../../../content/visibleItems'
import type { ContentItem } from '../../../schemas/contentItem'
import { readRecommendations, tagAndGenreNames } from './tally'

const catalogueOf = (contentType: string): ReadonlyMap<string, ContentItem> =>
  findContentAdapter(contentType)?.getFlatList() ?? new Map()

/** With the name that each title is picked for. A genre comes before a tag. */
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

/** What has to do with the names that the profile plays most, those of the most played first. */
export async function getRecommendedContentByType(contentType: string): Promise<ContentItem[]> {
  const tally = new Map((await readRecommendations(contentType)).map(({ name, count }) => [name, count]))
  if (tally.size === 0) return []
  const names = new Set(tally.keys())
  const picked = await runInSlices(pick(catalogueOf(contentType).values(), names, names))
  const countOf = ({ name }: { name: string }) => tally.get(name) ?? 0
  return picked.sort((one, other) => countOf(other) - countOf(one)).map(({ item }) => item)
}

/** The place that each title has got by chance: a rail and the page with all of its items are in the same order. */
const chances = new Map<string, number>()

/** What shares a genre or a tag with a title, in no particular order. */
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
  for (const { _id } of others) if (!chances.has(_id)) chances.set(_id, Math.random())
  const chanceOf = ({ _id }: ContentItem) => chances.get(_id) ?? 0
  return others.sort((one, other) => chanceOf(one) - chanceOf(other))
}
