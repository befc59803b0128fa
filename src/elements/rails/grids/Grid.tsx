import { useCallback, useRef } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { useScrollToTopRequest } from '../../../base/app/routes/useScrollToTopRequest'
import type { FirstFocusToken } from '../../../kit/components/Pressable'
import type { ContainerProps } from '../../../kit/focus/containers'
import type { ListHandle } from '../../../kit/focus/lists/ItemSizeEvaluator'
import type { ListedItem } from '../../../services/content/catalogue/contentLists'
import { usePressGates } from '../../commerce/usePressGates'
import { programKeyOf } from '../items/programKey'
import { useTileComponent } from '../tiles'
import { useFirstFocusToken } from '../useFirstFocusToken'
import { EmptyGrid } from './EmptyGrid'
import { GridList, type GridTileProps } from './GridList'
import type { GridStyling } from './geometry'
import { pressGridTile } from './press'
import { useGridItems } from './useGridItems'

type Props = Pick<ContainerProps, 'nextFocusUp'> & {
  gridType: string
  styling: GridStyling
  /** By default, the grid shows the items of its screen. */
  dataRails?: readonly ListedItem[]
  /** A name of the list's content type, such as "Movies". By default the name of the route. */
  screenNameOverride?: string
  categoryName?: string
  /** The grid's name in usage reports. */
  componentType?: string
  /** Index of the tile that takes the first focus. */
  initialFocusIndex?: number
  hasPreferredFocus?: boolean
  onFocusGrid?: () => void
  onBlurGrid?: () => void
}

export function Grid({ dataRails, hasPreferredFocus = false, ...props }: Props) {
  const firstFocus = useFirstFocusToken(hasPreferredFocus || props.initialFocusIndex !== undefined)
  if (dataRails) return <ItemGrid {...props} items={dataRails} firstFocus={firstFocus} />
  return <CategoryGrid {...props} firstFocus={firstFocus} />
}

type InnerProps = Omit<Props, 'dataRails' | 'hasPreferredFocus'> & { firstFocus: FirstFocusToken }

/** The `key` resets the scroll position when the category changes. */
function CategoryGrid(props: InnerProps) {
  const { items, category } = useGridItems(useCurrentScreenName())
  return <ItemGrid key={category} {...props} items={items} />
}

function ItemGrid(props: InnerProps & { items: readonly ListedItem[] }) {
  const { gridType, styling, items, categoryName, componentType, firstFocus } = props
  const screenName = useCurrentScreenName()
  const contentType = props.screenNameOverride ?? screenName
  const Tile = useTileComponent(gridType)
  const { gates, dialog } = usePressGates()
  const list = useRef<ListHandle>(null)
  useScrollToTopRequest(() => list.current?.scrollToOffset({ offset: 0, animated: true }), !isTV())

  const renderTile = useCallback(
    (item: ListedItem, tileProps: GridTileProps) => {
      const press = { item, index: tileProps.index, contentType, styling, categoryName, componentType }
      return <Tile {...tileProps} item={item} onPress={() => pressGridTile(press, gates)} />
    },
    [Tile, contentType, styling, categoryName, componentType, gates],
  )

  const name = gridType.toLowerCase()
  return (
    <>
      {items.length === 0 ? (
        <EmptyGrid name={name} styling={styling} firstFocus={firstFocus} />
      ) : (
        <GridList
          ref={list}
          tileType={gridType}
          styling={styling}
          data={items}
          keyExtractor={programKeyOf}
          renderTile={renderTile}
          firstFocus={firstFocus}
          initialFocusIndex={props.initialFocusIndex}
          nextFocusUp={props.nextFocusUp}
          onFocus={props.onFocusGrid}
          onBlur={props.onBlurGrid}
          testID={`${name}_view_container`}
          listTestID={`${name}_content_view_container_2`}
        />
      )}
      {dialog}
    </>
  )
}
