// Where the facts about the title behind the picker stand.
import { isPhone } from '../../app/device/platform'
import type { Insets } from '../../app/layout/insets'
import { layoutZoom } from '../../app/layout/layoutSize'
import { s } from '../../app/layout/sizes'
import type { StyleRecord } from '../../focus/primitives'
import { type HeroItem, isHeroSlide } from '../../hero/items/heroData'

/** The height of an upright picture by its width. */
export function imageRatioOf(item: HeroItem): number {
  if (isHeroSlide(item) || item._contentType !== 'Albums') return 1.5
  return item.images?.widescreen ? 9 / 16 : 1
}

type Picker = {
  insets: Insets
  ratio: number
  align: string
  isPortrait: boolean
  window: { width: number; height: number }
}

/** Enough for the row of facts, in design units. */
const LEAST_HEIGHT = 24
/** Of what a phone shows in the upper corner, in design units. */
const EDIT_HEIGHT = 46

/**
 * Held upright, in the band that the picture leaves free: above it for a row of profiles, else below. On a tablet the
 * picture leaves none, and the facts stand at its edge.
 */
export function getMetaPlacementPosition({ insets, ratio, align, isPortrait, window }: Picker): StyleRecord {
  const gap = s(10)
  const across = { left: gap, right: gap, alignItems: 'center' } as const
  const isRow = align === 'Horizontal'
  if (!isPortrait) {
    return isRow
      ? // The row of an enlarged page reaches higher.
        { ...across, top: Math.max(0, 0.3 - 0.1 * layoutZoom()) * window.height }
      : { right: gap, bottom: gap + insets.bottom, alignItems: 'flex-end' }
  }
  const band = (window.height - (window.width - 2 * gap) * ratio) / 2
  const edge = isRow ? 'top' : 'bottom'
  const begin = insets[edge] + (isRow && isPhone() ? s(EDIT_HEIGHT) : 0)
  return {
    ...across,
    [edge]: begin,
    minHeight: Math.max(s(LEAST_HEIGHT), band - begin),
    justifyContent: 'center',
  }
}
