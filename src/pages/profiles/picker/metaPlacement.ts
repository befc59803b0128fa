// The position of the metadata of the title behind the picker.
import { isPhone } from '../../../base/app/device/platform'
import type { Insets } from '../../../base/app/layout/insets'
import { layoutZoom } from '../../../base/app/layout/layoutSize'
import { s } from '../../../base/app/layout/sizes'
import { type HeroItem, isImageSlide } from '../../../elements/hero/items/heroData'
import type { StyleRecord } from '../../../kit/focus/primitives'

/** The height of the image in the portrait layout, divided by its width. */
export function heightRatioOf(item: HeroItem): number {
  if (isImageSlide(item) || item._contentType !== 'Albums') return 1.5
  return item.images?.widescreen ? 9 / 16 : 1
}

type Placement = {
  insets: Insets
  ratio: number
  align: string
  isPortrait: boolean
  window: { width: number; height: number }
}

/** The smallest height of the area for the metadata, in design units. */
const MIN_HEIGHT = 24
/** Space for the edit button in the upper corner of a phone's screen, in design units. */
const EDIT_HEIGHT = 46

/**
 * In the portrait layout, the metadata is at the lower edge of the screen or, if the profiles are in a row, at the
 * upper edge.
 */
export function getMetaPlacementPosition({ insets, ratio, align, isPortrait, window }: Placement): StyleRecord {
  const gap = s(10)
  const fullWidth = { left: gap, right: gap, alignItems: 'center' } as const
  const isRow = align === 'Horizontal'
  if (!isPortrait) {
    return isRow
      ? // On a zoomed page the row of profiles is taller, so the metadata moves up.
        { ...fullWidth, top: Math.max(0, 0.3 - 0.1 * layoutZoom()) * window.height }
      : { right: gap, bottom: gap + insets.bottom, alignItems: 'flex-end' }
  }
  const band = (window.height - (window.width - 2 * gap) * ratio) / 2
  const edge = isRow ? 'top' : 'bottom'
  const offset = insets[edge] + (isRow && isPhone() ? s(EDIT_HEIGHT) : 0)
  return {
    ...fullWidth,
    [edge]: offset,
    minHeight: Math.max(s(MIN_HEIGHT), band - offset),
    justifyContent: 'center',
  }
}
