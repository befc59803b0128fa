import { useEffect, useState } from 'react'
import { useSearchStore } from '../../../../base/app/stores/searchStore'
import type { RailDescriptor } from '../../../../base/schemas/descriptor/rail'
import { fetchAssignedList, type ListedItem } from '../../../../services/content/catalogue/contentLists'
import { listTypeOf } from '../../elements'
import { useViewerList } from '../../items/useRailEntries'

type Items = readonly ListedItem[]

const NONE: Items = []

/** Undefined if the rail doesn't show search results. */
function pickSearchGridItems(source: string | undefined, listType: string, songs: Items): Items | undefined {
  if (source !== 'Search') return undefined
  return listType === 'Songs' ? songs : NONE
}

export function useGridListItems(styling: RailDescriptor, railData: Items | undefined, contentId = ''): Items {
  const type = listTypeOf(styling)
  const listId = styling.content?.list?.list ?? ''
  const found = useSearchStore(state =>
    pickSearchGridItems(styling.content?.type, type, state.songs as unknown as Items),
  )
  const viewerList = useViewerList(styling, contentId) as Items | undefined
  const provided = found ?? viewerList ?? railData
  const isProvided = provided !== undefined
  const [fetched, setFetched] = useState(NONE)
  useEffect(() => {
    if (isProvided) return
    let isCurrent = true
    fetchAssignedList(type, listId).then(
      items => isCurrent && setFetched(items),
      () => {},
    )
    return () => {
      isCurrent = false
    }
  }, [isProvided, type, listId])
  return provided ?? fetched
}
