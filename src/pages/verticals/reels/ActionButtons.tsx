// The buttons at the lower right of a reel's cell.

import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart'
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus'
import { faShare } from '@fortawesome/free-solid-svg-icons/faShare'
import { s } from '../../../base/app/layout/sizes'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { canShare } from '../../../base/host/share'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { DownloadButton } from '../../../elements/downloads/DownloadButton'
import { Icon } from '../../../kit/components/icons/Icon'
import { Pressable } from '../../../kit/components/Pressable'
import { View } from '../../../kit/focus/primitives'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import { useFavoriteWatchlist } from '../../../services/profiles/lists/useFavoriteWatchlist'
import type { Reel, ReelEpisode } from '../../../services/verticals/reel'
import { REELS_ACTION_BTN_BG, REELS_WHITE } from '../../../services/verticals/reelsLook'
import { verticalReelsStore } from '../../../services/verticals/reelsStore'

type Props = {
  reel: Reel
  episode: ReelEpisode | undefined
  bottomOffset: number
  styling: PlayerDescriptor | undefined
  onShare: () => void
}

export function ActionButtons({ reel, episode, bottomOffset, styling, onShare }: Props) {
  const { isFavorite, isInWatchlist, toggleFavorite, toggleWatchlist } = useFavoriteWatchlist(reel)
  const look = lookOf(styling)
  const pressWatchlist = () => {
    verticalReelsStore.getState().setRemovedFromWatchlist(reel._id, isInWatchlist)
    toggleWatchlist()
  }
  return (
    <View
      pointerEvents="box-none"
      style={{ position: 'absolute', right: s(16), bottom: bottomOffset, width: s(47), alignItems: 'center' }}
    >
      {useIsFeatureEnabled('favorites') && (
        <ButtonColumn
          {...look}
          name="favorite"
          isOn={isFavorite}
          icon={isFavorite ? faHeart : faHeartOutline}
          onPress={toggleFavorite}
        />
      )}
      {useIsFeatureEnabled('watchlist') && (
        <ButtonColumn
          {...look}
          name="watchlist"
          isOn={isInWatchlist}
          icon={isInWatchlist ? faCheck : faPlus}
          onPress={pressWatchlist}
        />
      )}
      {reel.share && canShare() && <ButtonColumn {...look} name="share" icon={faShare} onPress={onShare} />}
      {episode && (
        <DownloadButton
          variant="verticals"
          styling={styling ?? {}}
          mediaCollection={reel}
          mediaAsset={episode}
          removeConfirmHost={{ bypassPlayerPortal: true }}
        />
      )}
    </View>
  )
}

function lookOf(styling: PlayerDescriptor | undefined): { background: string; color: string | undefined } {
  const button = styling?.components?.button?._id
  if (!button) return { background: REELS_ACTION_BTN_BG, color: REELS_WHITE }
  const { getPressable, getPressableText } = getGlobalStyles()
  return { background: getPressable(button).backgroundColor, color: getPressableText(button).color }
}

type ButtonProps = ReturnType<typeof lookOf> & {
  name: string
  isOn?: boolean
  icon: IconDefinition
  onPress: () => void
}

const ButtonColumn = ({ background, color, name, isOn, icon, onPress }: ButtonProps) => (
  <Pressable
    testID={testID('verticals', 'action', name, 'button')}
    accessibilityLabel={getTranslation(name === 'share' ? 'share_content' : name)}
    focusable={false}
    aria-pressed={isOn}
    style={{
      alignItems: 'center',
      justifyContent: 'center',
      width: s(46),
      height: s(46),
      marginBottom: s(20),
      borderRadius: s(24),
      backgroundColor: background,
    }}
    onPress={onPress}
  >
    <Icon icon={icon} color={color} size={s(22)} />
  </Pressable>
)
