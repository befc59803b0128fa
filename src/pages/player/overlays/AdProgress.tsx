// The progress of an ad break, and the button that skips an ad.
import { faRectangleAd } from '@fortawesome/free-solid-svg-icons/faRectangleAd'
import { isPWA } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { usePlayerStore } from '../../../base/app/stores/playerStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { Icon } from '../../../kit/components/icons/Icon'
import { View } from '../../../kit/focus/primitives'
import { usePlayerInset } from '../controls/playerInset'
import { durationText } from '../controls/scrubber/timeLabel'
import { PlayerText } from '../PlayerText'
import { OverlayButton } from './OverlayButton'

type Props = {
  styling: PlayerDescriptor
  isVideoOnly: boolean
  takesFocus: boolean
  onSkip: () => void
}

export function AdProgress({ styling, isVideoOnly, takesFocus, onSkip }: Props) {
  const {
    adPosition,
    totalAds,
    duration = 0,
    currentTime = 0,
    skippable,
  } = usePlayerStore(state => state.adBreak) ?? {}
  const inset = usePlayerInset()
  if (!adPosition) return null
  // Leaves room for the back button, which is in the upper left corner in full screen in a phone's browser.
  const offsets =
    isPWA() && !isVideoOnly ? { top: s(22), left: inset + s(64) } : { top: s(isVideoOnly ? 12 : 34), left: inset }
  const pill = {
    flexDirection: 'row',
    alignItems: 'center',
    gap: s(8),
    padding: s(8),
    borderRadius: s(5),
    backgroundColor: '#000000b3',
  } as const
  return (
    <>
      <View testID="player_ad_progress" pointerEvents="none" style={[pill, { position: 'absolute' }, offsets]}>
        <Icon icon={faRectangleAd} color="#ffffff" size={getFontSize('text-2xl')} />
        <PlayerText size="text-base">{`${adPosition} / ${totalAds}  ·  ${durationText(Math.ceil(duration - currentTime))}`}</PlayerText>
      </View>
      {skippable && (
        <OverlayButton
          styling={styling}
          label={getTranslation('skip')}
          focusOptions={{ focusKey: 'skip-ad', nextFocusDown: 'player-button-row' }}
          hasPreferredFocus={takesFocus}
          onPress={onSkip}
          style={{ position: 'absolute', right: inset, bottom: s(isVideoOnly ? 12 : 110) }}
        />
      )}
    </>
  )
}
