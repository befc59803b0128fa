// The styles of a tile's box and image.
import { FOCUS_SCALE } from '../../base/app/constants'
import { isHandheld } from '../../base/app/device/platform'
import type { TileSizing } from '../../base/app/layout/tileSizing'
import { type StyleRecord, StyleSheet } from '../../kit/focus/primitives'
import { type RailStyles, useRailStyles } from '../../kit/styles/elementStyles'
import { tileFocusStyle } from '../../kit/styles/focusStyles'
import { memoized } from '../../kit/styles/memoized'
import type { TileProps } from './props'

export type TileLook = RailStyles & {
  /** Holds the box and the texts below it. */
  column: StyleRecord
  box: StyleRecord
  /** Fills the box inside its border. */
  fill: StyleRecord
  /** Holds the image and its overlays. */
  imageBox: StyleRecord
  /** Space for the focus animation below the box. */
  growth: number
}

type Request = Pick<TileProps, 'styling' | 'sizing' | 'elementType' | 'buttonKey' | 'borderRadius'>

export const useTileLook = ({ styling, sizing, elementType, buttonKey, borderRadius }: Request): TileLook =>
  lookOf(useRailStyles({ styling, elementType, buttonKey, borderRadiusOverride: borderRadius }), sizing)

const CENTRED = { alignItems: 'center', justifyContent: 'center' } as const

const lookOf = memoized((styles: RailStyles, sizing: TileSizing): TileLook => {
  const { contentWidth: width, contentHeight: height, imageWidth, imageHeight } = sizing
  const { focusStyles } = styles
  const grows = focusStyles.type.startsWith('scale') && !isHandheld()
  return {
    ...styles,
    focusStyles: tileFocusStyle(focusStyles, width),
    column: { width },
    box: { ...styles.pressableStyles, ...CENTRED, width, height, backgroundColor: 'transparent' },
    fill: {
      ...StyleSheet.absoluteFill,
      backgroundColor: styles.imageStyles.background,
      borderRadius: styles.backdropBorderRadius,
    },
    imageBox: {
      ...CENTRED,
      width: imageWidth,
      height: imageHeight,
      borderRadius: styles.imageBorderRadius,
      overflow: 'hidden',
    },
    growth: grows ? (height * (FOCUS_SCALE - 1)) / 2 : 0,
  }
})
