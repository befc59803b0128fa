// The cards for episodes of podcasts and chapters of audiobooks on phones.
import type { ReactNode } from 'react'
import { formatDuration } from '../../../base/app/items/duration'
import { shouldShowItemNumbers } from '../../../base/app/items/itemNumbers'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { Image } from '../../../kit/components/images/Image'
import { Pressable } from '../../../kit/components/Pressable'
import { type Style, View } from '../../../kit/focus/primitives'
import { useProgressStyles } from '../../../kit/styles/elementStyles'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { legibleColorOverImages } from '../../../kit/styles/pageColors'
import { useAudioStore } from '../../../services/audio/audioStore'
import type { AudioUnit } from '../../../services/audio/types'
import { resolveAudioImage } from '../../../services/content/catalogue/audioImages'
import { downloadKeyForItem, useIsOfflineAndNotCached } from '../../../services/downloads/cachedItems'
import { PlayerText } from '../../player/PlayerText'
import { getDescription, useWatchedPercent } from '../lists/episodeFacts'
import { audioImageRequest, episodeNumberText } from '../screen/nowPlayingData'
import { BottomFade } from './ArtworkSwipe'

type Props = { item: AudioUnit; index: number; onPress: (id: string) => void }
type TestIdNames = [collection: string, unit: string]

const useAccent = () => useFocusStyles({ elementType: 'Buttons' }).focus.backgroundColor

/** The texts of a card as elements, and props for the card itself. */
function useTexts({ item, index }: Props, names: TestIdNames, title: string | undefined, titleLines?: number) {
  const isPlaying = useAudioStore(state => item._id !== undefined && state.contentState?.subItem?._id === item._id)
  const accent = useAccent()
  const idOf = (part: string) => testID('player', ...names, part, item._id ?? index)
  const description = getDescription(item)
  return {
    card: { testID: idOf('button'), 'aria-current': isPlaying },
    title: (
      <PlayerText
        testID={idOf('name')}
        size="text-base"
        bold
        numberOfLines={titleLines}
        style={{ flexShrink: 1, color: isPlaying ? legibleColorOverImages(accent, 'small') : 'white' }}
      >
        {title}
      </PlayerText>
    ),
    duration: (
      <PlayerText testID={idOf('duration')} size="text-base" style={{ flexShrink: 0 }}>
        {formatDuration(item.duration ?? '', 'hh:mm')}
      </PlayerText>
    ),
    description: description !== '' && (
      <PlayerText
        testID={idOf('description')}
        size="text-base"
        numberOfLines={3}
        style={{ marginTop: s(12), color: 'rgba(176, 176, 176, 1)' }}
      >
        {description}
      </PlayerText>
    ),
  }
}

type CardProps = Omit<Props, 'index'> & {
  testID: string
  style: Style
  children: ReactNode
}

function Card({ item, onPress, style, ...card }: CardProps) {
  const isUnavailable = useIsOfflineAndNotCached(downloadKeyForItem({ _id: '', ...item }))
  return (
    <Pressable
      {...card}
      disabled={isUnavailable}
      onPress={() => onPress(item._id ?? '')}
      style={[
        {
          marginHorizontal: s(20),
          paddingHorizontal: s(16),
          backgroundColor: 'rgba(255, 255, 255, 0.15)',
          opacity: isUnavailable ? 0.5 : 1,
        },
        style,
      ]}
    />
  )
}

export const PortraitPodcastEpisodeTile = memo(function PortraitPodcastEpisodeTile(props: Props) {
  const { item, onPress } = props
  const numbered = episodeNumberText(item) || item.name
  const texts = useTexts(props, ['podcast', 'episode'], shouldShowItemNumbers('Podcasts') ? numbered : item.name, 2)
  return (
    <Card {...{ item, onPress, ...texts.card }} style={{ paddingVertical: s(16), marginBottom: s(8), borderRadius: 8 }}>
      <View testID="audio_portrait_episode_view_container" style={{ flexDirection: 'row', gap: s(14) }}>
        <EpisodeImage episode={item} />
        <View testID="audio_portrait_episode_info_view_container" style={{ flex: 1, marginTop: s(6), gap: s(9) }}>
          {texts.title}
          {texts.duration}
        </View>
      </View>
      {texts.description}
    </Card>
  )
})

function EpisodeImage({ episode }: { episode: AudioUnit }) {
  const podcast = useAudioStore(state => state.contentState?.item)
  const watchedPercent = useWatchedPercent(episode._id)
  const { showProgress } = useProgressStyles()
  const accent = useAccent()
  const size = { width: s(140), height: s(80) }
  const { uri, blur } = resolveAudioImage({
    ...audioImageRequest('Podcasts', { item: podcast, subItem: episode }),
    context: 'next-episode',
    ...size,
  })
  return (
    <View testID="audio_portrait_episode_image_view_container" style={{ ...size, borderRadius: 4, overflow: 'hidden' }}>
      <Image
        uri={uri}
        loading="lazy"
        testID="audio_portrait_episode_image_element"
        style={{ ...size, filter: blur ? 'blur(10px)' : undefined }}
      />
      <BottomFade height={s(50)} />
      {Boolean(watchedPercent) && showProgress && (
        <View
          testID="audio_portrait_episode_progress_view_container"
          style={{
            position: 'absolute',
            left: s(10),
            right: s(10),
            bottom: s(10),
            backgroundColor: 'rgba(91, 91, 91, 1)',
          }}
        >
          <View style={{ width: `${watchedPercent}%`, height: s(3), backgroundColor: accent }} />
        </View>
      )}
    </View>
  )
}

export const ChapterTile = memo(function ChapterTile(props: Props) {
  const { item, onPress } = props
  const texts = useTexts(props, ['audiobook', 'chapter'], item.name)
  return (
    <Card
      {...{ item, onPress, ...texts.card }}
      style={[
        { justifyContent: 'center', borderRadius: s(8) },
        texts.description ? { minHeight: s(120), paddingVertical: s(16) } : { minHeight: s(45) },
      ]}
    >
      <View
        testID="audio_portrait_episode_info_view_container"
        style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: s(14) }}
      >
        {texts.title}
        {texts.duration}
      </View>
      {texts.description}
    </Card>
  )
})
