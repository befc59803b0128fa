// Margins, background colour and header of a rail.
import type { ReactNode } from 'react'
import { isPhone, isTablet } from '../../../base/app/device/platform'
import { getMenuClearance, getRailLeftOffsets } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import { useResolvedScreenName, useScreenHasHero } from '../../../base/app/routes/currentScreen'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { View } from '../../../kit/focus/primitives'
import { DEFAULT_VIEWPORT_OFFSET } from '../../../kit/focus/scrolling/scrollHints'
import { getRailMarginBottom } from '../../../kit/styles/tileMeasures'
import { isSavedListSource } from '../elements'
import { RailHeader } from './RailHeader'
import { isRailColored } from './railHeaderLines'
import { scheduledRailDataset } from './scheduledRails'

export type RailFrameProps = {
  screenName: string
  styling: RailDescriptor
  railIndex: number
  isLast?: boolean
  /** Replaces the default header. */
  customHeader?: (indent: number) => ReactNode
  /** The rail shows one category of a multirail. */
  multirail?: boolean
  categoryName?: string
  openOverviewPage?: () => void
}

type Offsets = ReturnType<typeof getRailLeftOffsets> & {
  /** The `viewportOffset` of the list, except for banners. */
  viewportOffset?: number
}
type FrameLayout = Offsets & { isColored: boolean }
type Props = RailFrameProps & { entryCount: number; children: (layout: FrameLayout) => ReactNode }

export function RailFrame(props: Props) {
  const { screenName, styling, railIndex, isLast, customHeader, entryCount, children } = props
  const isColored = isRailColored(styling)
  const offsets = withFocusMargin(getRailLeftOffsets({ isRailColored: isColored, screenName: useResolvedScreenName() }))
  const isFirstOnPage = !useScreenHasHero() && railIndex === 0
  const borderRadius = s(Number(styling.placement?.border_radius ?? 0))
  const header = (
    <RailHeader
      styling={styling}
      offset={offsets.listPaddingLeft}
      entryCount={entryCount}
      // Some empty rails keep their title, because it tells the viewer which list is empty.
      hasContent={entryCount > 0 || screenName === ScreenNames.Home || isSavedListSource(styling.content?.type)}
      multirail={props.multirail}
      categoryName={props.categoryName}
      openOverviewPage={props.openOverviewPage}
      showEpgBlock={styling.content?.show_epg_block === true}
    />
  )
  return (
    <View
      testID={`views_${screenName}_view_container`}
      dataSet={{ rail: railIndex, ...scheduledRailDataset(styling) }}
      style={{
        marginLeft: offsets.containerMarginLeft,
        marginTop: isFirstOnPage ? s(12) : 0,
        marginBottom: getRailMarginBottom() / (isLast ? 2 : 1),
        ...(isColored && { borderRadius, backgroundColor: styling.placement?.background_color }),
      }}
    >
      {customHeader?.(offsets.listPaddingLeft) ?? header}
      {children({ ...offsets, isColored })}
    </View>
  )
}

/** Distance of a rail's header from the left edge of the page, for rails without a background colour. */
export function getRailIndent(screenName?: string): number {
  const { containerMarginLeft, listPaddingLeft } = withFocusMargin(
    getRailLeftOffsets({ isRailColored: false, screenName }),
  )
  return containerMarginLeft + listPaddingLeft
}

/** Space that the focus frame of a rail's first tile needs on its left, in design units. */
export const FOCUS_SCALE_MARGIN = 16

/** Except on phones and tablets, leaves space for the focus frame of the first tile. */
function withFocusMargin(offsets: Offsets): Offsets {
  const { containerMarginLeft, listPaddingLeft } = offsets
  if (isPhone() || isTablet()) return offsets
  // Beside the search keyboard, a negative margin keeps the first tile in place.
  if (listPaddingLeft === 0) {
    const margin = s(FOCUS_SCALE_MARGIN)
    return { containerMarginLeft: -margin, listPaddingLeft: margin, viewportOffset: margin + DEFAULT_VIEWPORT_OFFSET }
  }
  const minimum = getMenuClearance() + s(FOCUS_SCALE_MARGIN) - containerMarginLeft
  return { containerMarginLeft, listPaddingLeft: Math.max(listPaddingLeft, minimum) }
}
