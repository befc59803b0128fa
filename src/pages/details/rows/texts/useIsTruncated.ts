// Detects whether a text with a limited number of lines is truncated.
import { useLayoutEffect, useState } from 'react'
import { observeLayout } from '../../../../kit/focus/layoutEvents'

/** A last line that fills more than this share of its box looks as if the text continued, so it counts as truncated. */
const FULL_LINE = 0.8

export function isTruncated(lineWidths: readonly number[], limit: number, boxWidth: number): boolean {
  if (lineWidths.length !== limit) return lineWidths.length > limit
  return lineWidths[limit - 1]! > FULL_LINE * boxWidth
}

export const hasMoreLines = (lineWidths: readonly number[], limit: number) => lineWidths.length > limit

/**
 * The width of each line of the text, including the invisible lines beyond the limit. A line can consist of several
 * rectangles.
 */
function lineWidthsOf(element: HTMLElement): number[] {
  const range = document.createRange()
  range.selectNodeContents(element)
  const lines = new Map<number, number>()
  for (const { top, width } of Array.from(range.getClientRects())) {
    lines.set(Math.round(top), (lines.get(Math.round(top)) ?? 0) + width)
  }
  return [...lines.values()]
}

/** `ref` must be set on the text element. */
export function useIsTruncated(text: string, limit: number, rule = isTruncated) {
  const [element, ref] = useState<HTMLElement | null>(null)
  const [cut, setCut] = useState(false)
  useLayoutEffect(() => {
    if (!element || !text) return
    // A covered page has no layout, so the last result stays.
    const measure = () => {
      if (element.offsetWidth > 0) setCut(rule(lineWidthsOf(element), limit, element.offsetWidth))
    }
    measure()
    document.fonts.addEventListener('loadingdone', measure)
    const stop = observeLayout(element, measure)
    return () => {
      document.fonts.removeEventListener('loadingdone', measure)
      stop()
    }
  }, [element, text, limit, rule])
  return { ref, isCut: cut }
}
