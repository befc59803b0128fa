// Edits a code that is entered in cells. A space stands for an empty cell.

export const DEFAULT_PIN_LENGTH = 4

export type PinEditResult = { code: string; nextIndex: number }

export const normalizePin = (code: string, length = DEFAULT_PIN_LENGTH) => code.slice(0, length).padEnd(length)

/** A complete code that is pasted behind the old one replaces it. */
export function applyPinText(before: string, text: string, length: number): string {
  const isPasted = text.length - before.length >= length && text.startsWith(before)
  return text.slice(isPasted ? before.length : 0).slice(0, length)
}

/** A digit goes into the active cell, and the next cell becomes active, if there is one. */
export function applyPinDigit(code: string, index: number, typed: string, length = DEFAULT_PIN_LENGTH): PinEditResult {
  const digit = typed.charAt(0)
  if (index < 0 || index >= length || !/^[0-9]$/.test(digit)) return { code, nextIndex: index }
  return { code: withCell(normalizePin(code, length), index, digit), nextIndex: Math.min(index + 1, length - 1) }
}

/** Empties the active cell, and the cell before it becomes active, if there is one. */
export function applyPinBackspace(code: string, index: number, length = DEFAULT_PIN_LENGTH): PinEditResult {
  if (index < 0 || index >= length) return { code, nextIndex: index }
  return { code: withCell(normalizePin(code, length), index, ' '), nextIndex: Math.max(0, index - 1) }
}

const withCell = (cells: string, index: number, cell: string) => cells.slice(0, index) + cell + cells.slice(index + 1)
