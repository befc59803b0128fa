// The boxes around a rail: its margins, its band of colour and its header.
import type { ReactNode } from 'react'
import { isPhone, isTablet } from '../../app/device/platform'
import { getMenuClearance, getRailLeftOffsets } from '../../app/layout/contentInsets'
import { s } from '../../app/layout/sizes'
import { useResolvedScreenName, useScreenHasHero } from '../../app/routes/currentScreen'
import { ScreenNames } from '../../app/routes/screenNames'
import { View } from '../../focus/primitives'
import { DEFAULT_VIEWPORT_OFFSET } from '../../focus/scrolling/scrollHints'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { getRailMarginBottom } from '../../styles/tileMeasures'
import { isSavedListSource } from '../railElements'
import { RailHeader } from './RailHeader'
import { isRailColored } from './railHeaderLines'
import { scheduledRailDataset } from './scheduledRails'

export type RailFrameProps = {
  screenName: string
  styling: RailDescriptor
  /** Its row on the page. */
  railIndex: number
  isLast?: boolean
  showHeader?: boolean
  /** In place of the usual one. `indent` lines it up with the first tile. */
  customHeader?: (indent: number) => ReactNode
  /** The rail is one category of a multirail. */
  multirail?: boolean
  categoryName?: string
  openOverviewPage?: () => void
}

type Offsets = ReturnType<typeof getRailLeftOffsets> & {
  /** Where the focused tile stands, if that doesn't follow from the rest. */
  parkOffset?: number
}
type Place = Offsets & { isColored: boolean }
type Props = RailFrameProps & { entryCount: number; children: (place: Place) => ReactNode }

export function RailFrame(props: Props) {
  const { screenName, styling, railIndex, isLast, showHeader = true, customHeader, entryCount, children } = props
  const isColored = isRailColored(styling)
  const offsets = withRoomToGrow(getRailLeftOffsets({ isRailColored: isColored, screenName: useResolvedScreenName() }))
  const beginsPage = !useScreenHasHero() && railIndex === 0
  const borderRadius = s(Number(styling.placement?.border_radius ?? 0))
  const header = showHeader && (
    <RailHeader
      styling={styling}
      offset={offsets.listPaddingLeft}
      entryCount={entryCount}
      // Above the note that says that a rail is empty, its title says which.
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
        marginTop: beginsPage ? s(12) : 0,
        marginBottom: getRailMarginBottom() / (isLast ? 2 : 1),
        ...(isColored && { borderRadius, backgroundColor: styling.placement?.background_color }),
      }}
    >
      {customHeader?.(offsets.listPaddingLeft) ?? header}
      {children({ ...offsets, isColored })}
    </View>
  )
}

/** Where the title of a plain rail stands, from the left edge of the page. */
export function getRailIndent(screenName?: string): number {
  const { containerMarginLeft, listPaddingLeft } = withRoomToGrow(
    getRailLeftOffsets({ isRailColored: false, screenName }),
  )
  return containerMarginLeft + listPaddingLeft
}

/** In design units, at the left of a rail's first tile. */
export const FOCUS_SCALE_MARGIN = 16

/** The margin of a page without a hero is so narrow that the menu would hide the frame of a focused wide tile. */
function withRoomToGrow(offsets: Offsets): Offsets {
  const { containerMarginLeft, listPaddingLeft } = offsets
  if (isPhone() || isTablet()) return offsets
  // Beside the keyboard of a search, a rail takes that room from the gap between them.
  if (listPaddingLeft === 0) {
    const room = s(FOCUS_SCALE_MARGIN)
    return { containerMarginLeft: -room, listPaddingLeft: room, parkOffset: room + DEFAULT_VIEWPORT_OFFSET }
  }
  const least = getMenuClearance() + s(FOCUS_SCALE_MARGIN) - containerMarginLeft
  return { containerMarginLeft, listPaddingLeft: Math.max(listPaddingLeft, least) }
}
