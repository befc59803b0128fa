// Offers the next episode during the credits.
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { useEffect, useState } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { Event } from '../../../base/app/event'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getPlayerHeight, getPlayerWidth, getRealHeight, getRealWidth, s } from '../../../base/app/layout/sizes'
import { playerStore } from '../../../base/app/stores/playerStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { RoundPlayerButton } from '../../../kit/components/buttons/RoundPlayerButton'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { Image } from '../../../kit/components/images/Image'
import { RemoteImageByArea } from '../../../kit/components/images/RemoteImageByArea'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { getMediaLogoSizing } from '../../../kit/styles/mediaLogoSizing'
import type { PlayableUnit, VideoTitle } from '../../../services/player/titles/videoTitle'
import { usePlayerInset } from '../controls/playerInset'
import { descriptionOf } from '../controls/titleTexts'
import { PlayerText } from '../PlayerText'
import { OverlayButton } from './OverlayButton'

type Props = {
  title: VideoTitle
  next: PlayableUnit | undefined
  styling: PlayerDescriptor
  position: number
  onNext: () => void
  onBack: () => void
}

const remainingSecondsAt = (position: number) => Math.max(1, Math.round(playerStore.getState().duration - position))

export function NextEpisodeOverlay({ title, next, styling, position, onNext, onBack }: Props) {
  const { item, season } = title
  const [remaining, setRemaining] = useState(() => remainingSecondsAt(position))
  useEffect(() => {
    // A video element that pauses may step back slightly, which mustn't increase the countdown.
    const updateCountdown = (currentPosition: number) =>
      setRemaining(before => Math.min(before, remainingSecondsAt(currentPosition)))
    return Event.subscribe('onPlayerTimeUpdate', updateCountdown)
  }, [])
  const [hasLogoFailed, setLogoFailed] = useState(false)
  const inset = usePlayerInset()
  const small = isPhone()
  const artworkUri = (imageUrl: string | undefined, size: { width: number; height?: number }) =>
    imageUrl && getCorrectStoragePrefix({ imageUrl, contentType: 'Series', ...size })
  const { requestWidth, ...logoBox } = getMediaLogoSizing(getRealWidth(), getRealHeight())
  const logo = artworkUri(item.images?.logo, { width: requestWidth })
  const background = artworkUri(season?.images?.background, {
    width: getPlayerWidth('screen'),
    height: getPlayerHeight('screen'),
  })
  return (
    <View testID="player_next_episode" className="player-fade-in" style={StyleSheet.absoluteFill}>
      <Image uri={background} style={[StyleSheet.absoluteFill, { width: '100%', height: '100%', opacity: 0.6 }]} />
      <GradientOverlay type="vod" style={{ opacity: 0.8 }} />
      <View style={{ position: 'absolute', left: inset, bottom: s(70), width: s(350), alignItems: 'flex-start' }}>
        {logo && !hasLogoFailed ? (
          <RemoteImageByArea
            uri={logo}
            {...logoBox}
            style={{ marginVertical: s(10) }}
            onError={() => setLogoFailed(true)}
          />
        ) : (
          <PlayerText size={small ? 'text-2xl' : 'text-3xl'} bold numberOfLines={2}>
            {season?.name}
          </PlayerText>
        )}
        <PlayerText
          size={small ? 'text-lg' : 'text-xl'}
          bold
          numberOfLines={1}
          style={{ marginTop: s(small ? 5 : 25) }}
        >
          {next?.name}
        </PlayerText>
        <PlayerText size={small ? 'text-sm' : 'text-base'} numberOfLines={5} style={{ marginTop: s(10) }}>
          {descriptionOf(next)}
        </PlayerText>
        <FocusGroup style={{ flexDirection: 'row', gap: s(12), marginTop: s(small ? 20 : 40) }}>
          <OverlayButton
            styling={styling}
            label={getTranslation('back_seasons')}
            focusOptions={{ focusKey: 'back-to-seasons' }}
            onPress={onBack}
          />
          <OverlayButton
            styling={styling}
            label={`${getTranslation('new_episode')} ${remaining}`}
            focusOptions={{ focusKey: 'next-episode', guarded: true, nextFocusRight: 'playpause' }}
            hasPreferredFocus
            onPress={onNext}
          />
        </FocusGroup>
      </View>
    </View>
  )
}

type ResumeProps = { styling: PlayerDescriptor; onPress: () => void }

/** Covers the small video while it is paused. */
export const ResumeOverlay = ({ styling, onPress }: ResumeProps) => (
  <View
    onClick={onPress}
    style={[StyleSheet.absoluteFill, { alignItems: 'center', justifyContent: 'center', backgroundColor: '#00000080' }]}
  >
    <RoundPlayerButton
      styling={styling}
      icon={faPlay}
      text="play"
      noMargin
      focusOptions={{ focusKey: 'playpause', nextFocusLeft: 'next-episode' }}
      onPress={onPress}
    />
  </View>
)
