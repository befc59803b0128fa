import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { contentStore } from '../../../base/app/stores/contentStore'
import { createVisibilityFilter } from '../../../services/content/visibleItems'

type Credit = Record<string, unknown>

const TYPES = [
  ['m', 'Movies'],
  ['s', 'Series'],
] as const

const indexes = new WeakMap<readonly Credit[], Map<unknown, Credit[]>>()

function creditsOf(name: string): readonly Credit[] {
  const { actors } = contentStore.getState()
  let byName = indexes.get(actors)
  if (!byName) {
    byName = new Map()
    for (const credit of actors) byName.set(credit.actor, [...(byName.get(credit.actor) ?? []), credit])
    indexes.set(actors, byName)
  }
  return byName.get(name) ?? []
}

const idsOf = (name: string, typeCode: string) =>
  creditsOf(name).flatMap(({ t, _id }) => (t === typeCode ? String(_id) : []))

/** The people with a film or series that the viewer can see. */
export function filterPeopleWithContent<Person extends { name?: string }>(people: readonly Person[] = []): Person[] {
  const isVisible = createVisibilityFilter()
  return people.filter(({ name = '' }) =>
    TYPES.some(([mark, type]) =>
      idsOf(name, mark).some(id => {
        const item = getContentAdapter(type).getFlatList().get(id)
        return item && isVisible(item)
      }),
    ),
  )
}
