// Detects whether a text with a limited number of lines is truncated.
import { useLayoutEffect, useState } from 'react'
import { rectOnPage } from '../../../../base/host/window/pageRotation'
import { observeLayout } from '../../../../kit/focus/layoutEvents'
import './useTruncation.css'

/** For `isTruncated`, a text whose last allowed line fills more than this share of its box is truncated. */
const FULL_LINE = 0.8

export function isTruncated(lineWidths: readonly number[], limit: number, boxWidth: number): boolean {
  if (lineWidths.length !== limit) return lineWidths.length > limit
  return lineWidths[limit - 1]! > FULL_LINE * boxWidth
}

export const hasMoreLines = (lineWidths: readonly number[], limit: number) => lineWidths.length > limit

/** The width of each line of the text, including the invisible lines beyond the limit. */
function lineWidthsOf(element: HTMLElement): number[] {
  const range = document.createRange()
  range.selectNodeContents(element)
  const lines = new Map<number, number>()
  for (const { top, width } of Array.from(range.getClientRects(), rectOnPage)) {
    lines.set(Math.round(top), (lines.get(Math.round(top)) ?? 0) + width)
  }
  return [...lines.values()]
}

/** The full stop after which a browser has put the ellipsis: the two would look like four dots. */
function stopBeforeEllipsis(element: HTMLElement): Range | undefined {
  const text = element.firstChild
  if (!(text instanceof Text)) return undefined
  const range = document.createRange()
  const { bottom } = rectOnPage(element.getBoundingClientRect())
  // A binary search for the length of the visible text.
  let [length, end] = [0, text.length]
  while (length < end) {
    const middle = Math.floor((length + end) / 2)
    range.setStart(text, middle)
    range.setEnd(text, middle + 1)
    if (rectOnPage(range.getBoundingClientRect()).top < bottom - 1) length = middle + 1
    else end = middle
  }
  const last = text.data.slice(0, length).trimEnd().length - 1
  if (text.data[last] !== '.') return undefined
  range.setStart(text, last)
  range.setEnd(text, last + 1)
  return range
}

/** Makes the full stops invisible (see useTruncation.css). Chromium before 105 can't do that, and shows four dots. */
const hiddenStops = typeof Highlight === 'function' ? new Highlight() : undefined
if (hiddenStops) CSS.highlights.set('stop-before-ellipsis', hiddenStops)

/** `ref` must be set on the text element. */
export function useTruncation(text: string, limit: number, rule = isTruncated) {
  const [element, ref] = useState<HTMLElement | null>(null)
  const [cut, setCut] = useState(false)
  useLayoutEffect(() => {
    if (!element || !text) return
    let stop: Range | undefined
    // A text that isn't laid out can't be measured, so the last result stays.
    const measure = () => {
      if (element.offsetWidth === 0) return
      const widths = lineWidthsOf(element)
      setCut(rule(widths, limit, element.offsetWidth))
      if (stop) hiddenStops?.delete(stop)
      stop = hasMoreLines(widths, limit) ? stopBeforeEllipsis(element) : undefined
      if (stop) hiddenStops?.add(stop)
    }
    measure()
    document.fonts.addEventListener('loadingdone', measure)
    const stopObserving = observeLayout(element, measure)
    return () => {
      document.fonts.removeEventListener('loadingdone', measure)
      stopObserving()
      if (stop) hiddenStops?.delete(stop)
    }
  }, [element, text, limit, rule])
  return { ref, isCut: cut }
}
