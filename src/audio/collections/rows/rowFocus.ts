import type { FocusOptions } from '../../../focus/FocusPressable'

/**
 * Up and down lead to the same part of the next row, by name: finding it by its place would take longer than the whole
 * rest of the key. `place`: of the row in its list.
 */
export function rowFocus(part: 'play' | 'options' | 'add', place: number | undefined): FocusOptions | undefined {
  if (place === undefined) return undefined
  const key = (at: number) => `audio-row-${part}-${at}`
  return { focusKey: key(place), nextFocusUp: key(place - 1), nextFocusDown: key(place + 1) }
}
