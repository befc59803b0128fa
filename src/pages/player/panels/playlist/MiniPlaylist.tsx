// The panel in which the viewer chooses another entry of the playlist.
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck'
import { faRepeat } from '@fortawesome/free-solid-svg-icons/faRepeat'
import { useRef, useState } from 'react'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { getPlayerHeight, getPlayerWidth, s } from '../../../../base/app/layout/sizes'
import { useAppStore } from '../../../../base/app/stores/appStore'
import { useContentStore } from '../../../../base/app/stores/contentStore'
import { getTranslation } from '../../../../base/app/texts/texts'
import { Icon } from '../../../../kit/components/icons/Icon'
import { Image } from '../../../../kit/components/images/Image'
import { Pressable } from '../../../../kit/components/Pressable'
import { ScrollArrows } from '../../../../kit/components/scrollArrows/ScrollArrows'
import { ItemSizeEvaluator, type ListHandle } from '../../../../kit/focus/lists/ItemSizeEvaluator'
import { StyleSheet, View } from '../../../../kit/focus/primitives'
import { useFocusStyles } from '../../../../kit/styles/focusStyles'
import { useIsOfflineAndNotCached } from '../../../../services/downloads/cachedItems'
import {
  isVideoPlaylistLoop,
  jumpToVideoPlaylistEntry,
  resolvePlaylistEntryInfo,
  setVideoPlaylistLoop,
  type VideoPlaylistEntry,
  videoPlaylistQueue,
} from '../../../../services/player/titles/videoPlaylist'
import { usePlayerInset } from '../../controls/playerInset'
import { PlayerText } from '../../PlayerText'
import { PanelButton, PanelFrame } from '../PanelFrame'

const LIST_FOCUS_KEY = 'playlist_fl'
const CLOSE_FOCUS_KEY = 'close-btn'
const [TILE_WIDTH, TILE_HEIGHT] = [170, 180]
const IMAGE_GRADIENT = 'linear-gradient(transparent, rgba(0, 0, 0, 0.85))'

type Props = {
  onHide: () => void
  /** `choose` makes the chosen entry the playlist's current one. */
  onChoose: (choose: () => void) => void
}

export function MiniPlaylist({ onHide, onChoose }: Props) {
  const name = useContentStore(({ playlistNav }) => (playlistNav.playlist as { name?: string } | null)?.name)
  const queue = videoPlaylistQueue()
  const entries = queue?.entries() ?? []
  const current = queue?.current()
  const currentIndex = Math.max(
    0,
    entries.findIndex(({ id }) => id === current?.id),
  )
  const list = useRef<ListHandle>(null)
  const inset = usePlayerInset()
  const size = { width: getPlayerWidth('screen'), height: getPlayerHeight('screen') }
  const backgroundImage = current && resolvePlaylistEntryInfo(current).parentImage
  const background =
    backgroundImage && getCorrectStoragePrefix({ imageUrl: backgroundImage, contentType: current.item.type, ...size })

  return (
    <PanelFrame
      testID="player_playlist"
      aria-label={name || getTranslation('playlist')}
      onClose={onHide}
      style={{ paddingBottom: s(24), backgroundColor: '#00000099' }}
    >
      <Image uri={background} style={[StyleSheet.absoluteFill, { width: '100%', height: '100%' }]} />
      {/* Background images may contain a title, which would interfere with the texts without this dark layer. */}
      <View pointerEvents="none" style={[StyleSheet.absoluteFill, { backgroundColor: '#000000d9' }]} />
      <View
        style={{
          flex: 4,
          flexDirection: 'row',
          alignItems: 'center',
          gap: s(20),
          minHeight: 0,
          marginHorizontal: inset,
        }}
      >
        <PanelButton
          focusOptions={{ focusKey: CLOSE_FOCUS_KEY, nextFocusDown: LIST_FOCUS_KEY }}
          hasPreferredFocus
          onPress={onHide}
        />
        <PlayerText size="text-xl" bold numberOfLines={1} style={{ flex: 1 }}>
          {name ?? ''}
        </PlayerText>
        <LoopButton />
      </View>
      <View className="rail-hover-wrapper" style={{ flex: 6, minHeight: 0 }}>
        <ItemSizeEvaluator
          ref={list}
          horizontal
          data={entries}
          keyExtractor={({ id }) => id}
          focusKey={LIST_FOCUS_KEY}
          nextFocusUp={CLOSE_FOCUS_KEY}
          trapFocusLeft
          trapFocusRight
          trapFocusDown
          initialScrollIndex={currentIndex}
          initialFocusIndex={currentIndex}
          itemSize={s(TILE_WIDTH)}
          itemSeperatorSize={s(10)}
          viewportOffset={inset}
          contentContainerStyle={{ paddingHorizontal: inset }}
          renderItem={({ item, index }) => (
            <EntryTile
              entry={item}
              focusKey={`${LIST_FOCUS_KEY}-${index}`}
              isCurrent={item.id === current?.id}
              onPress={() => onChoose(() => jumpToVideoPlaylistEntry(item.id))}
            />
          )}
        />
        {entries.length > 0 && <ScrollArrows listRef={list} height={s(TILE_HEIGHT)} />}
      </View>
    </PanelFrame>
  )
}

function LoopButton() {
  const [isLoop, setLoop] = useState(isVideoPlaylistLoop)
  return (
    <PanelButton
      icon={faRepeat}
      iconColor={isLoop ? '#ffffff' : '#ffffffb3'}
      text="loop"
      aria-pressed={isLoop}
      focusOptions={{ focusKey: 'playlist_loop_toggle', nextFocusDown: LIST_FOCUS_KEY }}
      onPress={() => {
        setVideoPlaylistLoop(!isVideoPlaylistLoop())
        setLoop(isVideoPlaylistLoop())
      }}
      style={isLoop && { backgroundColor: '#ffffff33' }}
    />
  )
}

type TileProps = {
  entry: VideoPlaylistEntry
  focusKey: string
  isCurrent: boolean
  onPress: () => void
}

function EntryTile({ entry, focusKey, isCurrent, onPress }: TileProps) {
  const { title, parentImage, type } = resolvePlaylistEntryInfo(entry)
  const isUnavailable = useIsOfflineAndNotCached(entry.item.id)
  const radius = useAppStore(state => s(Number(state.application.theme?.images?.radius ?? 0)))
  const kind = getTranslation(type.toLowerCase())
  const width = s(TILE_WIDTH - 10)
  const box = { width: '100%', height: width * (9 / 16), borderRadius: radius } as const
  return (
    <Pressable
      testID="player_playlist_tile"
      aria-current={isCurrent}
      animatorOptions={useFocusStyles({ elementType: 'Rails' })}
      focusOptions={{ focusKey }}
      onPress={() => isUnavailable || onPress()}
      style={{
        width: s(TILE_WIDTH),
        height: s(TILE_HEIGHT),
        padding: s(5),
        borderRadius: radius + s(5),
        backgroundColor: isCurrent ? '#ffffff26' : '#00000050',
        opacity: isUnavailable ? 0.5 : 1,
      }}
    >
      <View>
        <Image
          uri={
            parentImage &&
            getCorrectStoragePrefix({ imageUrl: parentImage, contentType: type, width, height: box.height })
          }
          style={box}
        />
        <View style={[StyleSheet.absoluteFill, { borderRadius: radius, backgroundImage: IMAGE_GRADIENT }]} />
      </View>
      {isCurrent && (
        <View
          testID="player_playlist_current"
          style={{
            position: 'absolute',
            top: s(11),
            right: s(11),
            width: s(22),
            height: s(22),
            alignItems: 'center',
            justifyContent: 'center',
            borderRadius: s(11),
            backgroundColor: 'rgba(0, 0, 0, 0.6)',
          }}
        >
          <Icon icon={faCheck} color="#ffffff" size={getFontSize('text-sm')} />
        </View>
      )}
      <PlayerText size="text-base" numberOfLines={2} style={{ marginTop: s(8), marginBottom: s(4) }}>
        {title}
      </PlayerText>
      <PlayerText size="text-sm" numberOfLines={1} style={{ color: '#ffffffb3' }}>
        {[kind, entry.item.parent.name].filter(Boolean).join(' · ')}
      </PlayerText>
    </Pressable>
  )
}
