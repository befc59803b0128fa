import { isWeb } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { Image } from '../../../kit/components/images/Image'
import { Pressable } from '../../../kit/components/Pressable'
import type { CellInfo } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { useProgressStyles } from '../../../kit/styles/elementStyles'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { aspectFor } from '../../../services/content/catalogue/audioImages'
import { useIsOfflineAndNotCached } from '../../../services/downloads/cachedItems'
import { PlayerText } from '../../player/PlayerText'
import { usePlayingColor } from '../../player/playingColor'
import { getDuration, useWatchedPercent } from './episodeFacts'
import type { PanelEpisode } from './episodePanel'
import { useImageAspect } from './useImageAspect'

type Props = CellInfo<PanelEpisode> & {
  /** The shape that is assumed for images of unknown shape. */
  shape: NonNullable<PanelEpisode['imageShape']>
  imageH: number
  isCurrent: boolean
  onChoose: (id: string) => void
}

const SHADE = 'linear-gradient(rgba(0, 0, 0, 0) 40%, rgba(0, 0, 0, 0.8))'
const FULL = { width: '100%', height: '100%' }
const TITLE = 'podcastepisodes_episode_title_text_label'
const DESCRIPTION = 'podcastepisodes_episode_description_text_label'

function useEpisodeButton({ item, index, isCurrent, onChoose }: Props) {
  const isUnavailable = useIsOfflineAndNotCached(item.itemId)
  const button = {
    testID: testID('podcastepisodes', 'episode', 'button', item.id || index),
    'aria-current': isCurrent || undefined,
    focusOptions: { focusKey: `list-item-${index}` },
    animatorOptions: useFocusStyles({ elementType: 'Rails' }),
    onPress: isUnavailable ? undefined : () => onChoose(item.id),
  }
  return { button, opacity: isUnavailable ? 0.5 : 1 }
}

export function PodcastEpisodeTile(props: Props) {
  const { item, shape, imageH, isCurrent } = props
  const { button, opacity } = useEpisodeButton(props)
  const { ratio, onLoad } = useImageAspect({ resetKey: item.image, fallbackRatio: aspectFor(item.imageShape ?? shape) })
  const progress = useWatchedPercent(item.progressId ?? item.id)
  const accent = useFocusStyles({ elementType: 'Buttons' }).focus.backgroundColor
  const { showProgress } = useProgressStyles()
  const playingColor = usePlayingColor()
  const [small, body] = isWeb() ? ['text-xs', 'text-sm'] : ['text-sm', 'text-base']
  const lineHeight = Math.round(getFontSize(body) * 1.2)
  return (
    <View testID="podcastepisodes_episode_view_container" style={{ width: Math.round(imageH * ratio), opacity }}>
      <Pressable {...button} style={{ height: imageH, marginBottom: s(12), padding: s(2), borderRadius: s(4) }}>
        <View role="img" aria-label={item.title} />
        <View
          testID="podcastepisodes_episode_image_view_container"
          style={{ flex: 1, borderRadius: s(2), overflow: 'hidden' }}
        >
          <Image uri={item.image} testID="podcastepisodes_image_element" style={FULL} onLoad={onLoad} />
          <View style={[StyleSheet.absoluteFill, { justifyContent: 'flex-end', padding: s(10), background: SHADE }]}>
            <PlayerText
              testID="podcastepisodes_episode_duration_text_label"
              size={small}
              style={{ alignSelf: 'flex-end', opacity: 0.7 }}
            >
              {getDuration(progress, item.duration)}
            </PlayerText>
            {progress !== null && showProgress && (
              <View
                testID="podcastepisodes_episode_progress_view_container"
                style={{ marginTop: s(7), backgroundColor: 'rgba(91, 91, 91, 1)' }}
              >
                <View
                  testID="podcastepisodes_episode_progress_bar_view_container"
                  style={{
                    width: `${progress}%`,
                    height: s(3),
                    backgroundColor: button.animatorOptions.focus.backgroundColor || accent,
                  }}
                />
              </View>
            )}
          </View>
        </View>
        {item.isLatest && <LatestBadge size={small} />}
      </Pressable>
      <View style={{ gap: s(8), paddingHorizontal: s(2) }}>
        <PlayerText testID={TITLE} size="text-base" bold numberOfLines={1} style={isCurrent && { color: playingColor }}>
          {item.title}
        </PlayerText>
        <PlayerText testID={DESCRIPTION} size={body} numberOfLines={4} style={{ lineHeight, height: 4 * lineHeight }}>
          {item.description}
        </PlayerText>
      </View>
    </View>
  )
}

const LatestBadge = ({ size }: { size: string }) => (
  <PlayerText
    testID="podcastepisodes_latest_badge"
    size={size}
    style={{
      position: 'absolute',
      top: s(5),
      left: s(5),
      paddingHorizontal: s(16),
      paddingVertical: s(5),
      borderRadius: s(8),
      backgroundColor: 'rgba(255, 255, 255, 0.3)',
    }}
  >
    {getTranslation('latest')}
  </PlayerText>
)

/** A tile with only image, title and description: a phone in landscape has no room for more. */
export function PhoneEpisodeTile(props: Props) {
  const { button, opacity } = useEpisodeButton(props)
  const { image, title, description } = props.item
  return (
    <Pressable {...button} style={{ width: s(150), minHeight: s(140), gap: s(4), borderRadius: s(13), opacity }}>
      <Image
        uri={image}
        testID="podcastepisodes_image_element"
        style={{ width: s(150), height: s(70), borderRadius: s(11) }}
      />
      <PlayerText testID={TITLE} size="text-lg" bold numberOfLines={1}>
        {title}
      </PlayerText>
      <PlayerText testID={DESCRIPTION} size="text-base" numberOfLines={3}>
        {description}
      </PlayerText>
    </Pressable>
  )
}
