import { useState } from 'react'
import type { ListedItem } from '../content/catalogue/contentLists'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import { isPlainObject } from '../schemas/values'
import type { PreviewItem } from './LinkPreview'
import { isLinkedToHero } from './linkRails'

const isCatalogueItem = (item: unknown): item is ListedItem => isPlainObject(item) && '_contentType' in item

/** What the band above the rails shows: the focused item of a linked rail, nothing for any other. */
export function useLinkPreview() {
  const [previewItem, setPreviewItem] = useState<PreviewItem | null>(null)
  const [setters] = useState(() => ({
    showPreview: (item: unknown, railStyling: RailDescriptor) =>
      setPreviewItem(isLinkedToHero(railStyling) && isCatalogueItem(item) ? { item, railStyling } : null),
    clearPreview: () => setPreviewItem(null),
  }))
  return { previewItem, ...setters }
}
