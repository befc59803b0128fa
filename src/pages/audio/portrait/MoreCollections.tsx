// The other albums, podcasts or audiobooks of the category, at the end of the portrait player.
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { memo, useMemo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { Rectangle } from '../../../elements/tiles/Rectangle'
import { getRailSizing } from '../../../elements/tiles/railSizing'
import { Square } from '../../../elements/tiles/Square'
import { ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../kit/focus/primitives'
import { audioStore } from '../../../services/audio/audioStore'
import { getAudioTypeConfig } from '../../../services/audio/typeConfig'
import type { AudioPlayerType } from '../../../services/audio/types'
import { Heading } from './UnitList'

/**
 * The type decides the catalogue in which an item opens and the shape of the tiles. `styling`
 * belongs to the player and is turned into that of a rail below.
 */
type Props = { type: AudioPlayerType; items: ContentItem[]; styling: PlayerDescriptor }

/** A rail without texts, in the player's style. */
const railStylingOf = ({ texts, components, override }: PlayerDescriptor) =>
  ({
    type: 'Square Rails',
    content: { type: 'Content List', list: { type: 'Albums', title: [] } },
    texts: { ...texts, placement_text: '' },
    components,
    override,
  }) as unknown as RailDescriptor

/**
 * The store is read only at a press and not subscribed to, so a change of the audio's category
 * alone does not render this row again.
 */
export const MoreCollections = memo(function MoreCollections({ type, items, styling }: Props) {
  const { contentType } = getAudioTypeConfig(type)
  // The tile and the name of the rail type have to change together: the sizes are computed from
  // the name, while the component draws the tile.
  const [Tile, railsType] = type === 'Audiobook' ? [Rectangle, 'Rectangle'] : [Square, 'Square']
  // One rail styling serves both the tiles and their sizing, so the list reserves the room that
  // the tiles really take. The memo keeps these objects the same for all tiles until the styling
  // or the rail type changes.
  const tileProps = useMemo(() => {
    const rail = railStylingOf(styling)
    return { styling: rail, sizing: getRailSizing({ styling: rail, railsType }) }
  }, [styling, railsType])

  const adapter = getContentAdapter(contentType)

  // Runs through three steps: find the audio's category, find the item's place in it, then
  // navigate with both.
  function open(item: ContentItem): void {
    // The item opens in the category of the audio, because the viewer may have browsed another one since. The index
    // counts all items of that category, not only those in this row.
    const categoryIndex = audioStore.getState().contentState?.categoryIndex ?? 0
    // Can be undefined when the catalogue has no category at this index, hence the optional access
    // below.
    const category = adapter.getHydratedBundles().categories[categoryIndex]
    // Compares ids, because the item in this row need not be the same object as the one in the
    // catalogue. The result is -1 for an item outside the category, and 0 without a category.
    const index = category?.items.findIndex(({ _id }) => _id === item._id) ?? 0
    // Comes before the navigation, so that the audio's category is already set when the details
    // open.
    adapter.setNavState({ categoryIndex })
    // Turns the -1 of an item that was not found into 0, while a found index such as 7 passes
    // unchanged.
    adapter.navigateToDetailsFromPlayer(item, Math.max(0, index))
  }

  // The heading and the list set their side margins separately: the heading has an outer margin,
  // but the list has inner padding, so its tiles can scroll up to the edge of the screen.
  return (
    <View testID="audio_portrait_more_view_container" style={{ marginTop: s(38) }}>
      <View style={{ marginHorizontal: s(20) }}>
        <Heading testID="audio_portrait_more_title_text_label">
          {`${getTranslation('more')} ${getTranslation(contentType.toLowerCase())}`}
        </Heading>
      </View>
      <ItemSizeEvaluator
        horizontal
        data={items}
        itemSize={tileProps.sizing.contentWidth}
        itemHeight={tileProps.sizing.contentHeight}
        itemSeperatorSize={s(8)}
        contentContainerStyle={{ paddingLeft: s(20), paddingRight: s(20) }}
        renderItem={({ item, index }) => (
          <Tile {...tileProps} {...{ item, index }} elementType="Rails" onPress={() => open(item)} />
        )}
      />
    </View>
  )
})
