import { useState } from 'react'
import type { ListedItem } from '../../content/catalogue/contentLists'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { isPlainObject } from '../../schemas/values'
import type { PreviewItem } from './LinkPreview'
import { isLinkedToHero } from './linkRails'

const isCatalogueItem = (item: unknown): item is ListedItem => isPlainObject(item) && '_contentType' in item

/** What the band above the rails shows: the focused item of a linked rail, nothing for any other. */
export function useLinkPreview() {
  const [previewItem, setPreviewItem] = useState<PreviewItem | null>(null)
  const [setters] = useState(() => {
    let current: PreviewItem | null = null
    // React keeps each call until it draws the page again, and most moves of the focus change nothing.
    const show = (next: PreviewItem | null) => {
      if (next === current) return
      current = next
      setPreviewItem(next)
    }
    return {
      showPreview: (item: unknown, railStyling: RailDescriptor) =>
        show(isLinkedToHero(railStyling) && isCatalogueItem(item) ? { item, railStyling } : null),
      clearPreview: () => show(null),
    }
  })
  return { previewItem, ...setters }
}
