// Thirty rails of fifty tiles, built with the application's list and pressable element.
import { createRoot } from 'react-dom/client'
import { FocusPressable } from '../src/kit/focus/FocusPressable'
import { ItemSizeEvaluator } from '../src/kit/focus/lists/ItemSizeEvaluator'
import { startPointerInput } from '../src/kit/focus/moving/pointer'
import { startRemoteKeys } from '../src/kit/focus/moving/remote'
import { Text, View } from '../src/kit/focus/primitives'
import { RAIL_COUNT, TILE_COUNT, TILE_GAP, TILE_HEIGHT, TILE_WIDTH } from './railSizes'

type Tile = { id: string; name: string }
type Rail = { id: string; name: string; tiles: Tile[] }

/**
 * Names count from 1 and ids from 0: the first tile has the id `0-0` and the name `1.1`. The plain
 * page shows the same names.
 */
const rails: Rail[] = Array.from({ length: RAIL_COUNT }, (_, rail) => ({
  id: `rail-${rail}`,
  name: `Rail ${rail + 1}`,
  tiles: Array.from({ length: TILE_COUNT }, (_, tile) => ({ id: `${rail}-${tile}`, name: `${rail + 1}.${tile + 1}` })),
}))

/**
 * Defined once outside the component, so that all tiles share one array and a new render doesn't
 * pass a new one.
 */
const animator = [
  { type: 'scale', scale: 1.08, duration: 150 },
  { type: 'border', borderWidth: 3, borderColor: '#ffb454' },
]

/**
 * The size in the style comes from the same constants that the rail gives its list as item sizes.
 * If only one of them changed, the tiles would no longer fit the positions that the list works
 * out.
 */
function TileView({ name, focusKey }: { name: string; focusKey: string }) {
  return (
    <FocusPressable
      focusOptions={{ focusKey, animator }}
      style={{
        width: TILE_WIDTH,
        height: TILE_HEIGHT,
        backgroundColor: '#28323f',
        borderRadius: 8,
        justifyContent: 'center',
      }}
    >
      <Text style={{ color: '#fff', fontSize: 28, textAlign: 'center' }}>{name}</Text>
    </FocusPressable>
  )
}

/**
 * The focus key joins the rail and the tile: `home-rail-2-5` is the sixth tile of the third rail.
 * The plain page uses the same form.
 */
function RailView({ rail, index }: { rail: Rail; index: number }) {
  return (
    <View>
      <Text style={{ color: '#9ab', fontSize: 26, marginLeft: 80, marginBottom: 4 }}>{rail.name}</Text>
      <ItemSizeEvaluator
        data={rail.tiles}
        horizontal
        focusKey={`home-rail-${index}`}
        itemSize={TILE_WIDTH}
        itemHeight={TILE_HEIGHT}
        itemSeperatorSize={TILE_GAP}
        viewportOffset={80}
        contentContainerStyle={{ paddingLeft: 80, paddingRight: 80 }}
        renderItem={({ item, index: tile }) => <TileView name={item.name} focusKey={`home-rail-${index}-${tile}`} />}
      />
    </View>
  )
}

startRemoteKeys()
startPointerInput()
// A vertical list whose items are horizontal lists. The rails get an estimated height of 250 px,
// the tile's 170 and 80 more for the name above it, whereas the tiles are given their exact size.
createRoot(document.getElementById('root') as HTMLElement).render(
  <ItemSizeEvaluator
    data={rails}
    style={{ height: '100%' }}
    estimatedItemSize={TILE_HEIGHT + 80}
    itemSeperatorSize={24}
    viewportOffset={120}
    contentContainerStyle={{ paddingTop: 60, paddingBottom: 60 }}
    renderItem={({ item, index }) => <RailView rail={item} index={index} />}
  />,
)
