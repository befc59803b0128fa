// During an episode's credits: what comes next, and the seconds until it starts by itself, which is at the episode's end.
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { useEffect, useState } from 'react'
import { isPhone } from '../../app/device/platform'
import { Event } from '../../app/event'
import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { getPlayerHeight, getPlayerWidth, getRealHeight, getRealWidth, s } from '../../app/layout/sizes'
import { playerStore } from '../../app/stores/playerStore'
import { getTranslation } from '../../app/texts/texts'
import { RoundPlayerButton } from '../../components/buttons/RoundPlayerButton'
import { GradientOverlay } from '../../components/gradients/GradientOverlay'
import { Image } from '../../components/images/Image'
import { RemoteImageByArea } from '../../components/images/RemoteImageByArea'
import { FocusGroup } from '../../focus/FocusGroup'
import { StyleSheet, View } from '../../focus/primitives'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'
import { getMediaLogoSizing } from '../../styles/mediaLogoSizing'
import { usePlayerInset } from '../controls/playerInset'
import { descriptionOf } from '../controls/titleTexts'
import { PlayerText } from '../PlayerText'
import type { PlayableUnit, VideoTitle } from '../service/titles/videoTitle'
import { OverlayButton } from './OverlayButton'

type Props = {
  title: VideoTitle
  next: PlayableUnit | undefined
  styling: PlayerDescriptor
  position: number
  onNext: () => void
  onBack: () => void
}

const secondsAfter = (position: number) => Math.max(1, Math.round(playerStore.getState().duration - position))

export function NextEpisodeOverlay({ title, next, styling, position, onNext, onBack }: Props) {
  const { item, season } = title
  const [remaining, setRemaining] = useState(() => secondsAfter(position))
  useEffect(() => {
    // An element that pauses may step back by a moment.
    const count = (now: number) => setRemaining(before => Math.min(before, secondsAfter(now)))
    return Event.subscribe('onPlayerTimeUpdate', count)
  }, [])
  const [hasFailed, setFailed] = useState(false)
  const inset = usePlayerInset()
  const small = isPhone()
  const picture = (imageUrl: string | undefined, size: { width: number; height?: number }) =>
    imageUrl && getCorrectStoragePrefix({ imageUrl, contentType: 'Series', ...size })
  const { requestWidth, ...logoBox } = getMediaLogoSizing(getRealWidth(), getRealHeight())
  const logo = picture(item.images?.logo, { width: requestWidth })
  const background = picture(season?.images?.background, {
    width: getPlayerWidth('screen'),
    height: getPlayerHeight('screen'),
  })
  return (
    <View testID="player_next_episode" className="player-fade-in" style={StyleSheet.absoluteFill}>
      <Image uri={background} style={[StyleSheet.absoluteFill, { width: '100%', height: '100%', opacity: 0.6 }]} />
      <GradientOverlay type="vod" style={{ opacity: 0.8 }} />
      <View style={{ position: 'absolute', left: inset, bottom: s(70), width: s(350), alignItems: 'flex-start' }}>
        {logo && !hasFailed ? (
          <RemoteImageByArea
            uri={logo}
            {...logoBox}
            style={{ marginVertical: s(10) }}
            onError={() => setFailed(true)}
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

type PlayOnProps = { styling: PlayerDescriptor; onPress: () => void }

/** Over the episode's own picture while that stands still, for its controls are away. All of it can be pressed. */
export const ResumeOverlay = ({ styling, onPress }: PlayOnProps) => (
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
