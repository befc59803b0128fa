// Announces the next episode during the last seconds of the current one.
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faBackwardStep } from '@fortawesome/free-solid-svg-icons/faBackwardStep'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { toLocalizedUpperCase } from '../../../base/app/texts/toLocalizedUpperCase'
import { Icon } from '../../../kit/components/icons/Icon'
import { Image } from '../../../kit/components/images/Image'
import { Pressable } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { getEpisodeImageUrl, getEpisodeNumber } from '../../../services/verticals/episodes'
import type { Reel, ReelEpisode } from '../../../services/verticals/reel'
import { NEXT_UP_CARD_FADE_MS, REELS_CARD_BG, REELS_WHITE } from '../../../services/verticals/reelsLook'
import { useAccentColor } from './accentColor'

export const NEXT_EPISODE_CARD_HEIGHT = 52

type Props = {
  reel: Reel
  /** The episodes that the cell can play. */
  episodes: readonly ReelEpisode[]
  episodeIndex: number
  isVisible: boolean
  onPrevious: () => void
  onNext: () => void
}

export function NextEpisodeCard(props: Props) {
  const { reel, episodes, episodeIndex, isVisible, onPrevious, onNext } = props
  const next = episodes[episodeIndex + 1]
  if (!next) return null
  const size = { width: s(42), height: s(28) }
  const imageUrl = getEpisodeImageUrl(reel, next, size)
  return (
    <View
      pointerEvents={isVisible ? 'auto' : 'none'}
      aria-hidden={!isVisible}
      testID="verticals_nextup_card"
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        width: s(313),
        height: s(NEXT_EPISODE_CARD_HEIGHT),
        gap: s(6),
        paddingHorizontal: s(8),
        borderRadius: s(6),
        backgroundColor: REELS_CARD_BG,
        opacity: isVisible ? 1 : 0,
        transition: `opacity ${NEXT_UP_CARD_FADE_MS}ms`,
      }}
    >
      <Pressable
        {...a11yProps(['verticals', 'nextup', 'card', 'button'])}
        focusable={false}
        style={{ flex: 1, flexDirection: 'row', alignItems: 'center', gap: s(8) }}
        onPress={onNext}
      >
        <View style={{ ...size, borderRadius: s(6), overflow: 'hidden', backgroundColor: 'rgba(0,0,0,0.3)' }}>
          {imageUrl && <Image key={imageUrl} uri={imageUrl} style={size} />}
        </View>
        <View style={{ flex: 1, gap: s(2) }}>
          <Text
            numberOfLines={1}
            style={{ color: REELS_WHITE, fontSize: getFontSize('text-xxs'), fontWeight: 700, letterSpacing: 0.5 }}
          >
            {`${toLocalizedUpperCase(`${getTranslation('next_up')} · ${getTranslation('episode')}`)} ${getEpisodeNumber(reel, next)}`}
          </Text>
          <Text numberOfLines={1} style={{ color: REELS_WHITE, fontSize: getFontSize('text-xs') }}>
            {next.name}
          </Text>
        </View>
      </Pressable>
      <RoundButton
        name="prev"
        label="previous"
        icon={faBackwardStep}
        disabled={episodeIndex === 0}
        onPress={onPrevious}
      />
      <RoundButton name="play" label="play" icon={faPlay} onPress={onNext} />
    </View>
  )
}

type ButtonProps = { name: string; label: string; icon: IconDefinition; disabled?: boolean; onPress: () => void }

const RoundButton = ({ name, label, icon, disabled, onPress }: ButtonProps) => (
  <Pressable
    {...a11yProps(['verticals', 'nextup', name, 'button'], label)}
    focusable={false}
    disabled={disabled}
    style={{
      alignItems: 'center',
      justifyContent: 'center',
      width: s(32),
      height: s(32),
      borderRadius: s(16),
      backgroundColor: useAccentColor(),
      opacity: disabled ? 0.4 : 1,
    }}
    onPress={onPress}
  >
    <Icon icon={icon} color={REELS_WHITE} size={s(14)} />
  </Pressable>
)
