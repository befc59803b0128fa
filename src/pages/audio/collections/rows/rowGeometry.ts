// The dimensions of a `MediaEntryRow`.
import { isPhone } from '../../../../base/app/device/platform'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'

/** The ring around a focused image, in design units. */
export const ART_FOCUS_RING_WIDTH_DP = 3

export const rowArtHeight = (): number => s(isPhone() ? 46 : 54)

/** `aspect`: width divided by height. */
export function rowArtDims(aspect = 16 / 9): { width: number; height: number } {
  const height = rowArtHeight()
  return { width: Math.round(height * aspect), height }
}

export const rowGeometry = () => ({
  padding: s(isPhone() ? 6 : 8),
  verticalPadding: s(isPhone() ? 11 : 14),
  gap: s(12),
  inset: isPhone() ? s(16) : 0,
  /** The width of a button that lies over the end of a row. */
  trailingButton: 2 * s(14) + getFontSize('text-lg'),
  /** On televisions, the width of a button that is stretched to the height of its row. */
  inlineButton: s(44),
})

const hasZeroAlpha = (color: string): boolean => {
  const [, digits] = /^#([\da-f]{4}|[\da-f]{8})$/.exec(color) ?? []
  if (digits) return /^(...0|.{6}00)$/.test(digits)
  const [, values] = /^(?:rgba|hsla)\((.*)\)$/.exec(color) ?? []
  const parts = values?.split(',') ?? []
  return parts.length === 4 && Number.parseFloat(parts[3] as string) === 0
}

export function isTransparentColor(value: string | undefined): boolean {
  const color = value?.trim().toLowerCase()
  return !color || color === 'transparent' || color === 'none' || hasZeroAlpha(color)
}

export const isFlushLeftRow = (color: string | undefined): boolean => isPhone() && isTransparentColor(color)
