// During an episode's credits: what comes next, and the seconds until it starts by itself.
import { useState } from 'react'
import { isPhone } from '../../app/device/platform'
import { getCorrectStoragePrefix } from '../../app/items/storagePrefix'
import { getPlayerHeight, getPlayerWidth, getRealHeight, getRealWidth, s } from '../../app/layout/sizes'
import { playerStore } from '../../app/stores/playerStore'
import { getTranslation } from '../../app/texts/texts'
import { GradientOverlay } from '../../components/gradients/GradientOverlay'
import { Image } from '../../components/images/Image'
import { RemoteImageByArea } from '../../components/images/RemoteImageByArea'
import { FocusGroup } from '../../focus/FocusGroup'
import { StyleSheet, View } from '../../focus/primitives'
import { useModalTimer } from '../../modals/questions/useModalTimer'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'
import { getMediaLogoSizing } from '../../styles/mediaLogoSizing'
import { usePlayerInset } from '../controls/playerInset'
import { descriptionOf } from '../controls/titleTexts'
import { PlayerText } from '../PlayerText'
import type { Unit, VideoTitle } from '../service/titles/videoTitle'
import { OverlayButton } from './OverlayButton'

type Props = {
  title: VideoTitle
  next: Unit | undefined
  styling: PlayerDescriptor
  position: number
  onNext: () => void
  /** The countdown is over. */
  onExpire: () => void
  onBack: () => void
}

export function NextEpisodeOverlay(props: Props) {
  const { title, next, styling, position, onNext, onExpire, onBack } = props
  const { item, season } = title
  const [seconds] = useState(() => Math.max(1, Math.round(playerStore.getState().duration - position)))
  const { remaining } = useModalTimer({ seconds, onExpire })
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
            focusOptions={{ focusKey: 'next-episode', guarded: true }}
            hasPreferredFocus
            onPress={onNext}
          />
        </FocusGroup>
      </View>
    </View>
  )
}
