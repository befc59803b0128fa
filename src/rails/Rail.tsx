import { memo, useEffect, useId, useMemo } from 'react'
import { getRailLeftOffsets } from '../app/layout/contentInsets'
import { s } from '../app/layout/sizes'
import { RailRowHydratedContext } from '../app/performance/rowHydration'
import { useResolvedScreenName } from '../app/routes/currentScreen'
import type { FocusToken } from '../components/Pressable'
import type { ListedItem } from '../content/catalogue/contentLists'
import { ItemSizeEvaluator } from '../focus/ItemSizeEvaluator'
import type { FocusKeys } from '../focus/nodes'
import { View } from '../focus/primitives'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import { getRailMarginBottom } from '../styles/tileMeasures'
import { PlainTile } from '../tiles/PlainTile'
import { getRailSizing } from '../tiles/railSizing'
import { pressItem } from './pressItem'
import { RailHeader } from './RailHeader'
import { useRailHydration } from './RailHydrationStore'
import { isRailColored } from './railHeaderLines'

type RailProps = {
  styling: RailDescriptor
  /** The kind of its tiles. */
  railType: string
  /** Its row on the page. */
  railIndex: number
  railData?: readonly unknown[]
  /** What usage reports call the rail. */
  componentType?: string
  /** Stands above the tiles in place of the styling's own title. */
  categoryName?: string
  /** The page decides when the rail loads its pictures. */
  nestedList?: boolean
  isLast?: boolean
  initialFocusToken?: FocusToken
  railFocusKey?: string
  railNextFocusUp?: FocusKeys
  railNextFocusDown?: FocusKeys
  nextFocusLeft?: string
  /** A tile got the focus. */
  onFocus?: (item: unknown, styling: RailDescriptor) => void
  /** The focus entered the rail. */
  onWrapperFocus?: (railIndex: number) => void
  onDataChange?: (hasContent: boolean) => void
}

const TILE_GAP = 12
/** Behind the last tile. */
const END_GAP = 40

export const Rail = memo(function Rail(props: RailProps) {
  const { styling, railType, railIndex, railData, componentType, categoryName, nestedList, isLast, ...focus } = props
  const { initialFocusToken, railFocusKey, nextFocusLeft = 'side-menu', onFocus, onWrapperFocus, onDataChange } = focus
  const items = (railData ?? []) as readonly ListedItem[]
  const hasContent = items.length > 0
  useEffect(() => onDataChange?.(hasContent), [onDataChange, hasContent])

  const isHydrated = useRailHydration(nestedList ? railIndex : undefined)
  const ownKey = `${railType}-${railIndex}-${useId()}`
  const focusKey = railFocusKey ?? ownKey
  const tile = useMemo(
    () => ({
      tileType: railType,
      sizing: getRailSizing(railType),
      styling,
      onFocus: (item: ListedItem) => onFocus?.(item, styling),
      onPress: (item: ListedItem) => pressItem(item, styling, componentType),
    }),
    [railType, styling, componentType, onFocus],
  )
  const isColored = isRailColored(styling)
  const offsets = getRailLeftOffsets({ isRailColored: isColored, screenName: useResolvedScreenName() })
  const { containerMarginLeft, listPaddingLeft } = offsets

  if (!hasContent) return null
  return (
    <View
      testID="rail"
      style={{
        marginLeft: containerMarginLeft,
        marginBottom: getRailMarginBottom() / (isLast ? 2 : 1),
        borderRadius: s(Number(styling.placement?.border_radius ?? 0)),
        backgroundColor: isColored ? styling.placement?.background_color : undefined,
      }}
    >
      <RailHeader styling={styling} offset={listPaddingLeft} categoryName={categoryName} />
      <RailRowHydratedContext value={isHydrated}>
        <ItemSizeEvaluator
          horizontal
          data={items}
          focusKey={focusKey}
          nextFocusUp={focus.railNextFocusUp}
          nextFocusDown={focus.railNextFocusDown}
          nextFocusLeft={nextFocusLeft}
          trapFocusRight
          itemSize={tile.sizing.contentWidth}
          itemHeight={tile.sizing.contentHeight}
          itemSeperatorSize={s(TILE_GAP)}
          viewportOffset={listPaddingLeft}
          contentContainerStyle={{ paddingLeft: listPaddingLeft, paddingRight: s(END_GAP) }}
          extraData={tile}
          onFocus={() => onWrapperFocus?.(railIndex)}
          renderItem={({ item, index }) => (
            <PlainTile
              {...tile}
              item={item}
              focusKey={`${focusKey}-${index}`}
              hasPreferredFocus={index === 0 ? initialFocusToken : undefined}
            />
          )}
        />
      </RailRowHydratedContext>
    </View>
  )
})
