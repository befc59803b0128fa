import { useEffect, useState } from 'react'
import { useSearchStore } from '../../../app/stores/searchStore'
import { fetchAssignedList, type ListedItem } from '../../../content/catalogue/contentLists'
import type { RailDescriptor } from '../../../schemas/descriptor/rail'
import { useViewerList } from '../../items/useRailEntries'
import { listTypeOf } from '../../railElements'

type Items = readonly ListedItem[]

const NONE: Items = []

/** Of all results only songs stand in such a rail. Nothing for a rail that isn't one of the search. */
function pickSearchGridItems(source: string | undefined, listType: string, songs: Items): Items | undefined {
  if (source !== 'Search') return undefined
  return listType === 'Songs' ? songs : NONE
}

/** What was found, else the viewer's own list, what the page has loaded, or the assigned list. */
export function useGridListItems(styling: RailDescriptor, railData: Items | undefined, contentId = ''): Items {
  const type = listTypeOf(styling)
  const listId = styling.content?.list?.list ?? ''
  const found = useSearchStore(state =>
    pickSearchGridItems(styling.content?.type, type, state.songs as unknown as Items),
  )
  const own = useViewerList(styling, contentId) as Items | undefined
  const given = found ?? own ?? railData
  const isGiven = given !== undefined
  const [fetched, setFetched] = useState(NONE)
  useEffect(() => {
    if (isGiven) return
    let isWanted = true
    fetchAssignedList(type, listId).then(
      items => isWanted && setFetched(items),
      () => {},
    )
    return () => {
      isWanted = false
    }
  }, [isGiven, type, listId])
  return given ?? fetched
}
