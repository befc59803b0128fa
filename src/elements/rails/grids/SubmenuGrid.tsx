import { useMemo } from 'react'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useAppStore } from '../../../base/app/stores/appStore'
import { testID } from '../../../base/app/testId'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { MenuEntry } from '../../../base/schemas/descriptor'
import { TileImage } from '../../../kit/components/images/TileImage'
import type { FocusKeys } from '../../../kit/focus/nodes'
import { View } from '../../../kit/focus/primitives'
import { TileBox } from '../../tiles/TileBox'
import { TileAboveText } from '../../tiles/texts/TileAboveText'
import { TileBelowText } from '../../tiles/texts/TileBelowText'
import { useTile } from '../../tiles/useTile'
import { useFirstFocusToken } from '../useFirstFocusToken'
import { GridList, type GridTileProps } from './GridList'
import type { GridStyling } from './geometry'
import { getSubmenuTiles, type SubmenuTileData } from './submenus'

type Props = {
  styling: GridStyling
  submenuParent: MenuEntry
  gridType: string
  initialFocusIndex?: number
  hasPreferredFocus?: boolean
  nextFocusUp?: FocusKeys
}

const keyOf = ({ id }: SubmenuTileData) => id
const renderTile = (submenu: SubmenuTileData, tileProps: GridTileProps) => (
  <SubmenuTile {...tileProps} submenu={submenu} />
)

/** The submenus of a menu, as tiles. */
export function SubmenuGrid(props: Props) {
  const { styling, submenuParent, gridType, initialFocusIndex, hasPreferredFocus = false, nextFocusUp } = props
  const language = useAppStore(state => state.selectedLanguage)
  const submenus = useMemo(() => getSubmenuTiles(submenuParent, language), [submenuParent, language])
  const firstFocus = useFirstFocusToken(hasPreferredFocus || initialFocusIndex !== undefined)
  return (
    <GridList
      tileType={gridType}
      styling={styling}
      data={submenus}
      keyExtractor={keyOf}
      renderTile={renderTile}
      firstFocus={firstFocus}
      initialFocusIndex={initialFocusIndex}
      nextFocusUp={nextFocusUp}
      testID="submenu_grid_view_container"
      listTestID="submenu_grid_content_view_container"
    />
  )
}

function SubmenuTile({
  submenu: { id, title, image, screenKey },
  ...tileProps
}: GridTileProps & { submenu: SubmenuTileData }) {
  const item = useMemo(() => ({ _id: id, name: title }) as ContentItem, [id, title])
  const onPress = () => Navigation.push(ScreenNames.ExtraScreen, { extraType: screenKey })
  const tile = useTile({ ...tileProps, item, onPress })
  const { look, sizing } = tile
  const placement = tile.styling.texts?.placement_text
  const idOf = (name: string) => testID('submenu', 'grid', name, id)
  return (
    <View style={look.column}>
      <TileBox tile={tile} look={look} supportsHeroLink={false} testID={idOf('tile')}>
        <View style={look.imageBox}>
          <TileImage uri={image} width={sizing.imageWidth} height={sizing.imageHeight} testID={idOf('image')} />
          {placement === 'Above' && <TileAboveText tile={tile} testID={idOf('label')} />}
        </View>
      </TileBox>
      {placement === 'Below' && <TileBelowText tile={tile} testID={idOf('label')} />}
    </View>
  )
}
