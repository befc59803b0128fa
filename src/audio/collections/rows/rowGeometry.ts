// The measures of the rows in audio lists, and how their ground decides their look.
import { isPhone } from '../../../app/device/platform'
import { getFontSize } from '../../../app/layout/fontSize'
import { s } from '../../../app/layout/sizes'

/** The ring around a focused picture, in design units. */
export const ART_FOCUS_RING_WIDTH_DP = 3

export const rowArtHeight = (): number => s(isPhone() ? 46 : 54)

/** `aspect`: width by height. */
export function rowArtDims(aspect = 16 / 9): { width: number; height: number } {
  const height = rowArtHeight()
  return { width: Math.round(height * aspect), height }
}

export const rowGeometry = () => ({
  padding: s(isPhone() ? 6 : 8),
  verticalPadding: s(isPhone() ? 11 : 14),
  gap: s(12),
  inset: isPhone() ? s(16) : 0,
  /** Of a button at the end of a row, where the buttons lie over it. */
  trailingButton: 2 * s(14) + getFontSize('text-lg'),
  /** The same in the row itself, on a television. */
  inlineButton: s(44),
})

const hasNoAlpha = (color: string): boolean => {
  const [, digits] = /^#([\da-f]{4}|[\da-f]{8})$/.exec(color) ?? []
  if (digits) return /^(...0|.{6}00)$/.test(digits)
  const [, values] = /^(?:rgba|hsla)\((.*)\)$/.exec(color) ?? []
  const parts = values?.split(',') ?? []
  return parts.length === 4 && Number.parseFloat(parts[3] as string) === 0
}

export function isTransparentColor(given: string | undefined): boolean {
  const color = given?.trim().toLowerCase()
  return !color || color === 'transparent' || color === 'none' || hasNoAlpha(color)
}

/** Such a row begins at the very edge of its list. */
export const isFlushLeftRow = (color: string | undefined): boolean => isPhone() && isTransparentColor(color)
