import { useEffect, useRef } from 'react'
import { contentStore } from '../../base/app/stores/contentStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { BaseTileItem, TileProps } from './props'

const FOCUS_DEBOUNCE_MS = 1000

/** With `isLinked`, the item is stored in `contentStore` once the focus rests on its tile. */
export function useHeroLink({ item, onFocus, onBlur }: TileProps<BaseTileItem>, isLinked: boolean) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a reused cell must not store its old item
  useEffect(() => () => clearTimeout(timer.current), [item._id])
  if (!isLinked) return { onFocus, onBlur }

  const showInHero = () =>
    contentStore.setState({ hero: { type: item._contentType ?? '', data: [item as ContentItem] } })
  return {
    onFocus() {
      onFocus?.()
      clearTimeout(timer.current)
      timer.current = setTimeout(showInHero, FOCUS_DEBOUNCE_MS)
    },
    onBlur() {
      onBlur?.()
      clearTimeout(timer.current)
    },
  }
}
