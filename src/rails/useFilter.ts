// Gives each rail of a screen its items. Rails without any are left out.
import { useEffect, useRef, useState } from 'react'
import { fetchContentList, fetchSubItemList, isSubItemListType } from '../content/catalogue/contentLists'
import { getFavoritesForRails } from '../content/catalogue/profileLists'
import type { ScreenElementEntry } from '../schemas/descriptor'
import { type ElementEntries, type ElementEntry, elementOf } from '../schemas/descriptor/elements'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import { RailTypesToFilter } from './railElements'

type Filtered = { filteredElements: readonly ScreenElementEntry[]; hasResolved: boolean }

const NOTHING_YET: Filtered = { filteredElements: [], hasResolved: false }

/** `_contentId` is for rails that leave out what the page is about. None of them is built yet. */
export function useFilter(elements: ElementEntries, _contentId = '', refreshNonce = 0): Filtered {
  const [filtered, setFiltered] = useState(NOTHING_YET)
  const filled = useRef(new Map<unknown, ScreenElementEntry>())
  useEffect(() => {
    let isCurrent = true
    Promise.all(elements.map(withItems)).then(entries => {
      if (!isCurrent) return
      const kept = entries.flatMap((entry, at) => (entry ? unchanged(filled.current, elements[at], entry) : []))
      setFiltered(before => {
        const isSame = before.hasResolved && hasSameItems(before.filteredElements, kept)
        return isSame ? before : { filteredElements: kept, hasResolved: true }
      })
    })
    return () => {
      isCurrent = false
    }
  }, [elements, refreshNonce])
  return filtered
}

async function withItems(entry: ElementEntry): Promise<ScreenElementEntry | undefined> {
  const element = elementOf(entry)
  if (!element || !entry) return undefined
  const { kind, styling } = element
  if (!Object.hasOwn(RailTypesToFilter, kind)) return entry
  const data = await itemsOf(styling).catch(() => [])
  return data.length > 0 ? { [kind]: { ...styling, data } } : undefined
}

async function itemsOf({ content }: RailDescriptor): Promise<readonly object[]> {
  const { type = '', list = '' } = content?.list ?? {}
  if (content?.type === 'Favorites') return getFavoritesForRails(type)
  if (content?.type !== 'Content List') return []
  return isSubItemListType(type)
    ? fetchSubItemList(type, list)
    : fetchContentList(type, list, { includeSubItems: true })
}

/** A rail whose items are the same as before stays the same object, so that nothing of it is drawn anew. */
function unchanged(
  filled: Map<unknown, ScreenElementEntry>,
  source: ElementEntry,
  entry: ScreenElementEntry,
): ScreenElementEntry {
  const before = filled.get(source)
  if (before && hasSameItems(elementOf(before)?.styling.data, elementOf(entry)?.styling.data)) return before
  filled.set(source, entry)
  return entry
}

const hasSameItems = (before: readonly unknown[] = [], now: readonly unknown[] = []) =>
  before.length === now.length && before.every((item, at) => item === now[at])
