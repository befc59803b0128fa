import { useEffect, useState } from 'react'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { isPlainObject } from '../../../base/schemas/values'
import type { ListedItem } from '../../../services/content/catalogue/contentLists'
import type { PreviewItem } from './LinkPreview'
import { isLinkedToHero } from './linkRails'

const isCatalogueItem = (item: unknown): item is ListedItem => isPlainObject(item) && '_contentType' in item

export const FOCUS_DEBOUNCE_MS = 200

/** The item in the link preview, which is the focused item of a linked rail. */
export function useLinkPreview(debounceMs = 0) {
  const [previewItem, setPreviewItem] = useState<PreviewItem | null>(null)
  const [setters] = useState(() => {
    let current: PreviewItem | null = null
    let timer: ReturnType<typeof setTimeout> | undefined
    const stop = () => clearTimeout(timer)
    const show = (next: PreviewItem | null) => {
      stop()
      // Avoids re-renders while the focus moves within unlinked rails, where both are null.
      if (next === current) return
      current = next
      setPreviewItem(next)
    }
    return {
      showPreview(item: unknown, railStyling: RailDescriptor) {
        const next = isLinkedToHero(railStyling) && isCatalogueItem(item) ? { item, railStyling } : null
        if (!next || debounceMs === 0) return show(next)
        stop()
        timer = setTimeout(() => show(next), debounceMs)
      },
      clearPreview: () => show(null),
      stop,
    }
  })
  useEffect(() => setters.stop, [setters])
  const { showPreview, clearPreview } = setters
  return { previewItem, showPreview, clearPreview }
}
