import { SEARCH_RAIL_RESULT_LIMIT } from '../../../../base/app/constants'
import { appStore } from '../../../../base/app/stores/appStore'
import { searchStore } from '../../../../base/app/stores/searchStore'
import { SOURCE_LABEL_KEYS } from '../../../details/contributorScreens'
import { isQueryLongEnough, normalizeQuery, searchInContentData } from './localSearch'
import type { ResultsRequest } from './useSearch'

type Results = readonly object[]

const SLOT_OF_LIST = new Map([
  ['albums', 'music'],
  ['radios', 'radio'],
])

/** Undefined means that none of the viewer's menus matches the type of the rail's list. */
export function getSearchRailResults({ listsPeople, styling }: ResultsRequest): Results | undefined {
  if (!isQueryLongEnough(normalizeQuery(searchStore.getState().query))) return []
  if (listsPeople) return peopleOf(styling.source)
  const type = styling.content?.list?.type ?? ''
  const menu = type === 'Recordings' ? 'Channels' : type
  if (!appStore.getState().application.menus?.some(({ name }) => name === type || name === menu)) return undefined
  const slot = type.toLowerCase()
  return searchInContentData(SLOT_OF_LIST.get(slot) ?? slot)
}

type FoundPerson = { _id?: string; name?: string; images?: Partial<Record<string, string>> }

function peopleOf(source: string | undefined): Results {
  const wanted = source?.toLowerCase()
  const kind = SOURCE_LABEL_KEYS.get(wanted) ?? (wanted || 'actor')
  const people: readonly FoundPerson[] = searchStore.getState().people[kind] ?? []
  return people.slice(0, SEARCH_RAIL_RESULT_LIMIT).map(toRailItem)
}

const railItems = new WeakMap<FoundPerson, object>()

function toRailItem(person: FoundPerson): object {
  const { _id, name, images = {} } = person
  const image = images.poster || images.square || images.widescreen || images.tile
  const record = railItems.get(person) ?? { _id, name, image, images }
  railItems.set(person, record)
  return record
}
