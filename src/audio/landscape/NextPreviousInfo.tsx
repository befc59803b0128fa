// Shows what the next or previous button would play, while that button has the focus.
import { isWeb } from '../../app/device/platform'
import { s } from '../../app/layout/sizes'
import { getTranslation } from '../../app/texts/texts'
import { toLocalizedUpperCase } from '../../app/texts/toLocalizedUpperCase'
import { Image } from '../../components/images/Image'
import {
  type AudioImageRequest,
  aspectFor,
  audioSlotShape,
  resolveAudioImage,
} from '../../content/catalogue/audioImages'
import { View } from '../../focus/primitives'
import { PlayerText } from '../../player/PlayerText'
import { unitTypeOf } from '../service/audioTypeConfig'
import type { AudioContentState, AudioPlayerType } from '../service/audioTypes'
import { deriveAudio } from './deriveAudio'

export type NextOrPrevious = 'next' | 'previous'

/**
 * `record` is the state as it would be after the press: its `subItem` is the unit announced here,
 * and `side` only picks the heading.
 */
type Props = { type: AudioPlayerType; side: NextOrPrevious; record: AudioContentState }

export function NextPreviousInfo({ type, side, record }: Props) {
  const texts = deriveAudio(record, type)
  // A radio station has no texts, so nothing at all is drawn for it.
  if (!texts) return null
  const isFeed = type === 'Feed'
  const unitType = unitTypeOf(type, record)
  // The height is fixed and the width follows the shape of the unit's picture: where `s(50)` is
  // 50, an aspect of 16 / 9 gives 89. The image is requested and drawn with this same size, so
  // both must change together.
  const size = { width: Math.round(s(50) * aspectFor(audioSlotShape(unitType, 'next-episode'))), height: s(50) }
  // Without a `uri` the picture is left out and the texts take the whole width of the box.
  const { uri } = resolveAudioImage({
    type: unitType,
    context: 'next-episode',
    collection: record.item,
    item: record.subItem as AudioImageRequest['item'],
    ...size,
    blur: true,
    preserveAspect: isFeed,
  })
  // In design units, before `s` scales them. The box has to stay higher than the picture's 50: at
  // 57 it leaves 3.5 above and below.
  const [width, height] = isFeed && isWeb() ? [280, 60] : [265, 57]
  // A feed's entry comes with empty `details`, so its title may run to three lines of smaller
  // text. The others get two lines, which leaves room for the line of details below.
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
