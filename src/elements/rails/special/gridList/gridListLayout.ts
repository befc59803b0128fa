// Layout of the cards in a grid-list rail, and the focus moves between them.
import { isPhone, isTV } from '../../../../base/app/device/platform'
import { s } from '../../../../base/app/layout/sizes'
import { ScreenNames } from '../../../../base/app/routes/screenNames'
import type { FocusKeys } from '../../../../kit/focus/nodes'

export const GRID_ROWS = 2

export const makeGridListGeometry = () => ({
  cardHeight: s(56),
  rowGap: s(8),
  columnGap: s(8),
  imageInset: s(6),
  imageTextGap: s(12),
  kebabWidth: s(36),
})

export function getGridColumns(screenName: string): number {
  if (isPhone()) return 2
  return isTV() && screenName === ScreenNames.Search ? 3 : 4
}

export function chunkRows<Item>(items: readonly Item[], size: number): Item[][] {
  const count = size > 0 ? Math.ceil(items.length / size) : 0
  return Array.from({ length: count }, (_, row) => items.slice(row * size, (row + 1) * size))
}

export const getGridListAvailableWidth = (given: number | undefined, fallback: number): number =>
  Math.max((given && given > 0 ? given : fallback) - s(10), 0)

/** Where the left arrow key leads from the rail. */
export function getGridListNextFocusLeft(given: FocusKeys | undefined, hasLeftMenu: boolean): FocusKeys | undefined {
  if (hasLeftMenu) return given ?? 'side-menu'
  return given === 'side-menu' ? undefined : given
}

export type CardButton = 'card' | 'kebab'
export type CardSlot = { railIndex: number; row: number; column: number }

export const cardKey = (button: CardButton, { railIndex, row, column }: CardSlot) =>
  `grid-list-${button}-${railIndex}-${row}-${column}`

/** Between rows, up and down keep the kind of button, and the column if the other row has it. */
export function cardFocusOptions(button: CardButton, slot: CardSlot, rowLengths: readonly number[]) {
  const inRow = (row: number) => {
    const length = rowLengths[row]
    return length ? cardKey(button, { ...slot, row, column: Math.min(slot.column, length - 1) }) : undefined
  }
  return { focusKey: cardKey(button, slot), nextFocusUp: inRow(slot.row - 1), nextFocusDown: inRow(slot.row + 1) }
}
