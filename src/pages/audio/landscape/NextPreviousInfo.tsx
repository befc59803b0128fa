// Shows what the next or previous button would play, while that button has the focus.
import { isWeb } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { toLocalizedUpperCase } from '../../../base/app/texts/toLocalizedUpperCase'
import { Image } from '../../../kit/components/images/Image'
import { View } from '../../../kit/focus/primitives'
import { unitTypeOf } from '../../../services/audio/typeConfig'
import type { AudioContentState, AudioPlayerType } from '../../../services/audio/types'
import {
  type AudioImageRequest,
  aspectFor,
  audioSlotShape,
  resolveAudioImage,
} from '../../../services/content/catalogue/audioImages'
import { PlayerText } from '../../player/PlayerText'
import { deriveAudio } from './deriveAudio'

export type NextOrPrevious = 'next' | 'previous'

type Props = { type: AudioPlayerType; side: NextOrPrevious; record: AudioContentState }

export function NextPreviousInfo({ type, side, record }: Props) {
  const texts = deriveAudio(record, type)
  if (!texts) return null
  const isFeed = type === 'Feed'
  const unitType = unitTypeOf(type, record)
  const size = { width: Math.round(s(50) * aspectFor(audioSlotShape(unitType, 'next-episode'))), height: s(50) }
  const { uri } = resolveAudioImage({
    type: unitType,
    context: 'next-episode',
    collection: record.item,
    item: record.subItem as AudioImageRequest['item'],
    ...size,
    blur: true,
    preserveAspect: isFeed,
  })
  const [width, height] = isFeed && isWeb() ? [280, 60] : [265, 57]
  return (
    <View className="player-fade-in" style={{ gap: s(6) }}>
      <PlayerText testID="audio_landscape_next_text_label" size="text-base">
        {toLocalizedUpperCase(getTranslation(side))}
      </PlayerText>
      <View
        testID="audio_landscape_next_container"
        style={{
          width: s(width),
          height: s(height),
          flexDirection: 'row',
          alignItems: 'center',
          paddingHorizontal: s(4),
          borderRadius: s(6),
          backgroundColor: 'rgba(255, 255, 255, 0.2)',
        }}
      >
        {uri && (
          <Image
            key={uri}
            uri={uri}
            contentFit={isFeed ? 'contain' : 'cover'}
            testID="audio_landscape_next_image"
            style={{ ...size, borderRadius: s(4) }}
          />
        )}
        <View testID="audio_landscape_view_container" style={{ flex: 1, minWidth: 0, paddingHorizontal: s(8) }}>
          <PlayerText
            testID="audio_landscape_text_label"
            size={isFeed ? 'text-sm' : 'text-base'}
            bold
            numberOfLines={isFeed ? 3 : 2}
          >
            {texts.name}
          </PlayerText>
          {texts.details && (
            <PlayerText testID="audio_landscape_text_label_2" size="text-base" numberOfLines={1}>
              {texts.details}
            </PlayerText>
          )}
        </View>
      </View>
    </View>
  )
}
