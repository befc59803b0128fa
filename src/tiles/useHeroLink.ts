import { useEffect, useRef } from 'react'
import { contentStore } from '../app/stores/contentStore'
import type { ContentItem } from '../schemas/contentItem'
import type { TileProps, TileSubject } from './tileProps'

const FOCUS_DEBOUNCE_MS = 1000

/** The focus handlers of a tile. Where its rail is linked to the hero, that follows a focus that has come to rest. */
export function useHeroLink({ item, onFocus, onBlur }: TileProps<TileSubject>, isLinked: boolean) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a cell that gets another item must not announce the old one
  useEffect(() => () => clearTimeout(timer.current), [item._id])
  if (!isLinked) return { onFocus, onBlur }

  const announce = () => contentStore.setState({ hero: { type: item._contentType ?? '', data: [item as ContentItem] } })
  return {
    onFocus() {
      onFocus?.()
      clearTimeout(timer.current)
      timer.current = setTimeout(announce, FOCUS_DEBOUNCE_MS)
    },
    onBlur() {
      onBlur?.()
      clearTimeout(timer.current)
    },
  }
}
