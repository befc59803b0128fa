/*
 * Draws one row of a feed's episode list, with artwork, title, duration and a shortened
 * description. The tile asks the audio store whether its own episode is the one now loaded, which
 * decides the title colour and the `aria-current` mark. The artwork reads the feed from the same
 * store and combines it with the episode to request an image, then lays a progress strip over it.
 * A press hands just the entry id upward, so what follows from it is left to the parent.
 */
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { Image } from '../../../kit/components/images/Image'
import { Pressable } from '../../../kit/components/Pressable'
import { View } from '../../../kit/focus/primitives'
import { useProgressStyles } from '../../../kit/styles/elementStyles'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { useAudioStore } from '../../../services/audio/audioStore'
import { unitId } from '../../../services/audio/typeConfig'
import { resolveAudioImage } from '../../../services/content/catalogue/audioImages'
import type { FeedEpisode } from '../../../services/feeds/feed'
import { useWatchedPercent } from '../../audio/lists/episodeFacts'
import { useImageAspect } from '../../audio/lists/useImageAspect'
import { BottomFade } from '../../audio/portrait/ArtworkSwipe'
import { audioImageRequest } from '../../audio/screen/nowPlayingData'
import { PlayerText } from '../../player/PlayerText'
import { usePlayingColor } from '../../player/playingColor'

type Props = {
  item: FeedEpisode
  index: number
  /**
   * When this is missing, the description falls back to a fixed grey.
   */
  descriptionColor: string | undefined
  onPress: (entryId: string) => void
}

/**
 * Unscaled height; `EpisodeImage` passes it through `s()` when it renders.
 */
const IMAGE_HEIGHT = 80

/** An episode in the list below the feed player on phones. */
export function EpisodeTile({ item, index, descriptionColor, onPress }: Props) {
  const { entryId, title, duration, description } = item
  // The comparison happens inside the selector, so the tile receives a plain boolean instead of
  // the whole content state.
  const isPlaying = useAudioStore(state => unitId(state.contentState?.subItem) === entryId)
  const playingColor = usePlayingColor()
  // The index stands in for an empty `entryId`, so episodes without an id still get distinct test
  // ids.
  const idOf = (part: string) => testID('player', 'feed', 'episode', part, entryId || index)
  return (
    <Pressable
      testID={idOf('button')}
      aria-current={isPlaying || undefined}
      onPress={() => onPress(entryId)}
      style={{
        marginHorizontal: s(20),
        padding: s(15),
        gap: s(10),
        borderRadius: 8,
        backgroundColor: 'rgba(255, 255, 255, 0.15)',
      }}
    >
      <View style={{ flexDirection: 'row', gap: s(14) }}>
        <EpisodeImage item={item} />
        <View style={{ flex: 1, minWidth: 0, gap: s(6) }}>
          <PlayerText
            testID={idOf('title')}
            size="text-base"
            bold
            numberOfLines={2}
            style={{ color: isPlaying ? playingColor : '#ffffff' }}
          >
            {title}
          </PlayerText>
          <PlayerText testID={idOf('duration')} size="text-base">
            {duration}
          </PlayerText>
        </View>
      </View>
      {description !== '' && (
        <PlayerText
          testID={idOf('description')}
          size="text-base"
          numberOfLines={3}
          style={{ color: descriptionColor || 'rgba(176, 176, 176, 1)', whiteSpace: 'normal' }}
        >
          {description}
        </PlayerText>
      )}
    </Pressable>
  )
}

function EpisodeImage({ item }: { item: FeedEpisode }) {
  const feed = useAudioStore(state => state.contentState?.item)
  // Zero or a missing value hides the strip. The `Boolean()` around it below matters, since a bare
  // `0 &&` would leave the number 0 as a child to be rendered.
  const watchedPercent = useWatchedPercent(item.uid)
  const { showProgress } = useProgressStyles()
  // Reuses the background colour of a focused rail element for the watched part of the strip.
  const accent = useFocusStyles({ elementType: 'Rails' }).focus.backgroundColor
  // The image is requested in a 16:9 box: a scaled height of 80 gives a width of 142.
  const height = s(IMAGE_HEIGHT)
  const { uri } = resolveAudioImage({
    ...audioImageRequest('Feed', { item: feed, subItem: item }),
    context: 'next-episode',
    width: Math.round((height * 16) / 9),
    height,
    preserveAspect: true,
  })
  // The requested box is 16:9, but the drawn width follows the ratio from this hook, because the
  // aspect of the image is preserved. At a height of 80, a ratio of 1 gives a square tile 80 wide.
  // Passing the URI as `resetKey` ties the ratio to the current image.
  const { ratio, onLoad } = useImageAspect({ resetKey: uri })
  const width = Math.round(height * ratio)
  return (
    <View style={{ width, height, borderRadius: 4, overflow: 'hidden' }}>
      <Image uri={uri} loading="lazy" style={{ width, height }} onLoad={onLoad} />
      <BottomFade height={s(50)} />
      {Boolean(watchedPercent) && showProgress && (
        <View
          style={{
            position: 'absolute',
            right: s(10),
            bottom: s(10),
            left: s(10),
            backgroundColor: 'rgba(91, 91, 91, 1)',
          }}
        >
          <View style={{ width: `${watchedPercent}%`, height: s(3), backgroundColor: accent }} />
        </View>
      )}
    </View>
  )
}
