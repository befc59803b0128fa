import { isPlainObject, type PlainObject, recordsOf } from '../../../../base/schemas/values'
import { deploymentFileUrl } from '../../deploymentFileUrl'
import { fetchJsonClassified } from '../../fetchJson'
import type { RawCategory } from './mergeContent'

const UNKNOWN_POSITION = 9999

export async function fetchCategorySorting(folder: string): Promise<unknown> {
  const file = await fetchJsonClassified(deploymentFileUrl(folder, 'bundles', 'global-category-sorting.json'), {
    retries: 0,
  })
  return file.kind === 'ok' ? file.json : null
}

/**
 * Categories are matched by their id, otherwise by a genre. Those without an entry come last and keep their sequence.
 */
export function mergeCategorySorting(categories: RawCategory[], sorting: unknown): RawCategory[] {
  if (!isPlainObject(sorting) || !Array.isArray(sorting.categories)) return categories
  const byId = new Map<unknown, unknown>()
  const byGenre = new Map<string, unknown>()
  for (const entry of recordsOf(sorting.categories)) {
    if (entry.category_id) byId.set(entry.category_id, entry.position)
    for (const genre of genresOf(entry)) byGenre.set(genre, entry.position)
  }

  const positionOf = (category: RawCategory) => {
    const genre = genresOf(category).find(name => byGenre.has(name))
    const position = byId.has(category.category_id) ? byId.get(category.category_id) : genre && byGenre.get(genre)
    return typeof position === 'number' ? position : UNKNOWN_POSITION
  }
  return categories
    .map(category => ({ ...category, position: positionOf(category) }))
    .sort((one, other) => one.position - other.position)
}

const genresOf = ({ translations }: PlainObject) =>
  recordsOf(translations).flatMap(({ genre }) => (typeof genre === 'string' ? genre.toLowerCase() : []))
