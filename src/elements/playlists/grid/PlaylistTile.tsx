import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { memo, useMemo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { Pressable } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { useRailStyles } from '../../../kit/styles/elementStyles'
import { mutedOnPageColor, ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { formatPlaylistCount, getPlaylistCoverImages } from '../../../services/playlists/hydration'
import type { PlaylistKind } from '../../../services/playlists/model'
import type { ResolvedPlaylist } from '../../../services/playlists/playlists'
import type { TileProps } from '../../tiles/props'
import { playlistArtworkVariant, playlistTileLayers, resolvePlaylistImage, stackPeek } from './artwork'
import { CollageArtwork, StackArtwork } from './PlaylistArtwork'
import { PlaylistEmptyArt } from './PlaylistEmptyArt'
import './playlistTile.css'

type Props = Pick<TileProps, 'focusOptions' | 'initialFocusToken'> & {
  playlist: ResolvedPlaylist
  index: number
  styling: RailDescriptor
  width: number
  /** Changes as the playlists' titles load, which can alter covers and counts. */
  unitCountEpoch: number
  /** The number of cards in the highest stack of the grid. */
  stackHeadroomLayers?: number
  onPress: (id: string) => void
  onLongPress?: (id: string) => void
}

/** On phones, audio playlists have square covers. */
const playlistArtworkHeight = (kind: PlaylistKind, width: number) =>
  kind === 'audio' && isPhone() ? width : (width * 9) / 16

/** Whether the covers are shown side by side instead of as a stack: those of audio playlists, except on phones. */
export const isCollage = (kind: PlaylistKind) => kind === 'audio' && !isPhone()

export const PlaylistTile = memo(function PlaylistTile(props: Props) {
  const { playlist, index, styling, width, unitCountEpoch, stackHeadroomLayers = 3, onPress, onLongPress } = props
  const look = useRailStyles({ styling, elementType: 'Grids' })
  const { id, name, kind } = playlist
  const height = playlistArtworkHeight(kind, width)
  const hasCollage = isCollage(kind)

  // biome-ignore lint/correctness/useExhaustiveDependencies: `unitCountEpoch` changes when the playlist's titles have loaded
  const { layers, count } = useMemo(() => {
    const columns = hasCollage ? 2 : 1
    const covers = getPlaylistCoverImages(playlist, 4).map(({ image, type }) =>
      resolvePlaylistImage(image, type, Math.round(width / columns), Math.round(height / columns)),
    )
    return {
      layers: playlistTileLayers(covers, hasCollage ? 'audio' : 'video'),
      count: formatPlaylistCount(playlist),
    }
  }, [playlist, width, height, hasCollage, unitCountEpoch])

  const variant = playlistArtworkVariant(
    layers.some(({ image }) => image),
    hasCollage,
  )
  const fansOut = variant === 'stack' && kind === 'video' && !isPhone()
  const peek = variant === 'stack' ? stackPeek(layers.length) : 0
  const { borderWidth } = look.pressableStyles
  const inner = { width: width - 2 * borderWidth, height: height - 2 * borderWidth }
  const art = { layers, borderRadius: look.imageBorderRadius, background: look.imageStyles.background }
  const { focus } = look.focusStyles
  const { texts } = styling
  return (
    <View testID="playlist_tile" className="playlist-tile" style={{ width }}>
      <Pressable
        testID={`playlist_tile_${index}`}
        accessibilityLabel={name}
        focusOptions={props.focusOptions}
        hasPreferredFocus={props.initialFocusToken}
        animatorOptions={fansOut ? undefined : look.focusStyles}
        forbidScaleAnimation
        onPress={() => onPress(id)}
        onLongPress={onLongPress && (() => onLongPress(id))}
        style={{
          ...look.pressableStyles,
          ...(fansOut && { borderWidth: 0, borderColor: 'transparent' }),
          backgroundColor: 'transparent',
          width,
          height: height + peek,
          marginTop: hasCollage ? 0 : Math.max(0, stackPeek(stackHeadroomLayers) - peek),
        }}
      >
        {variant === 'empty' && <PlaylistEmptyArt {...inner} borderRadius={look.backdropBorderRadius} />}
        {variant === 'collage' && <CollageArtwork {...art} {...inner} borderRadius={look.backdropBorderRadius} />}
        {variant === 'stack' && (
          <StackArtwork
            {...art}
            {...(fansOut ? { width, height } : inner)}
            ring={fansOut ? `0 0 0 ${focus.borderWidth || s(2)}px ${focus.borderColor || '#ffffff'}` : undefined}
          />
        )}
      </Pressable>
      <View className="caption" style={{ marginTop: s(4) }}>
        <Text
          testID="playlist_tile_name"
          numberOfLines={1}
          style={{
            color: texts?.title_color || ON_PAGE_COLOR,
            fontSize: getFontSize('text-base'),
            fontWeight: texts?.title_bold ? 'bold' : 'normal',
          }}
        >
          {name}
        </Text>
        <Text
          testID="playlist_tile_count"
          numberOfLines={1}
          style={{
            marginTop: s(2),
            // Reserves the line's height until the number is known.
            minHeight: getFontSize('text-sm') * 1.2,
            color: texts?.subtext_color || mutedOnPageColor('#b3b3b3'),
            fontSize: getFontSize('text-sm'),
            fontWeight: texts?.subtext_bold ? 'bold' : 'normal',
          }}
        >
          {count}
        </Text>
      </View>
    </View>
  )
})
