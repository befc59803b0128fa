import type { FocusOptions } from '../../../../kit/focus/FocusPressable'

/** Up and down lead to the same button of the adjacent row by its focus key. */
export function rowFocusOptions(
  button: 'play' | 'options' | 'add',
  index: number | undefined,
): FocusOptions | undefined {
  if (index === undefined) return undefined
  const key = (rowIndex: number) => `audio-row-${button}-${rowIndex}`
  return { focusKey: key(index), nextFocusUp: key(index - 1), nextFocusDown: key(index + 1) }
}
