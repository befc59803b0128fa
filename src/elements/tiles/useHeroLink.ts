import { useEffect, useRef } from 'react'
import { contentStore } from '../../base/app/stores/contentStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { BaseTileItem, TileProps } from './props'

const FOCUS_DEBOUNCE_MS = 1000

/**
 * The focus handlers of a tile. In a rail that is linked to the hero, the tile's item is stored for the hero once the
 * focus rests on it.
 */
export function useHeroLink({ item, onFocus, onBlur }: TileProps<BaseTileItem>, isLinked: boolean) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a reused cell must not show its old item in the hero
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
