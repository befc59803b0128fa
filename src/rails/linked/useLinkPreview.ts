import { useEffect, useState } from 'react'
import type { ListedItem } from '../../content/catalogue/contentLists'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { isPlainObject } from '../../schemas/values'
import type { PreviewItem } from './LinkPreview'
import { isLinkedToHero } from './linkRails'

const isCatalogueItem = (item: unknown): item is ListedItem => isPlainObject(item) && '_contentType' in item

/** Drawing the band anew for each tile that the focus passes would hold it up. */
export const FOCUS_DEBOUNCE_MS = 200

/**
 * What the band above the rails shows: the focused item of a linked rail once the focus has rested on it, nothing for
 * any other.
 */
export function useLinkPreview(restMs = 0) {
  const [previewItem, setPreviewItem] = useState<PreviewItem | null>(null)
  const [setters] = useState(() => {
    let current: PreviewItem | null = null
    let waiting: ReturnType<typeof setTimeout> | undefined
    const stop = () => clearTimeout(waiting)
    // React keeps each call until it draws the page again, and most moves of the focus change nothing.
    const show = (next: PreviewItem | null) => {
      stop()
      if (next === current) return
      current = next
      setPreviewItem(next)
    }
    return {
      showPreview(item: unknown, railStyling: RailDescriptor) {
        const next = isLinkedToHero(railStyling) && isCatalogueItem(item) ? { item, railStyling } : null
        if (!next || restMs === 0) return show(next)
        stop()
        waiting = setTimeout(() => show(next), restMs)
      },
      clearPreview: () => show(null),
      stop,
    }
  })
  useEffect(() => setters.stop, [setters])
  const { showPreview, clearPreview } = setters
  return { previewItem, showPreview, clearPreview }
}
