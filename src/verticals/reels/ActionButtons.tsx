// The buttons at the lower right of a reel's cell. Favourite, watchlist and share apply to the whole reel, the download
// only to the episode.

import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart'
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck'
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart'
import { faPlus } from '@fortawesome/free-solid-svg-icons/faPlus'
import { faShare } from '@fortawesome/free-solid-svg-icons/faShare'
import { s } from '../../app/layout/sizes'
import { useIsFeatureEnabled } from '../../app/operator/features'
import { testID } from '../../app/testId'
import { getTranslation } from '../../app/texts/texts'
import { Icon } from '../../components/icons/Icon'
import { Pressable } from '../../components/Pressable'
import { DownloadButton } from '../../downloads/DownloadButton'
import { View } from '../../focus/primitives'
import { canShare } from '../../host/share'
import { useFavoriteWatchlist } from '../../profiles/service/lists/useFavoriteWatchlist'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'
import { getGlobalStyles } from '../../styles/globalStyles'
import type { Reel, ReelEpisode } from '../service/reel'
import { REELS_ACTION_BTN_BG, REELS_WHITE } from '../service/reelsLook'
import { verticalReelsStore } from '../service/reelsStore'

/**
 * Without an episode there is no download button, and without styling the buttons take the default
 * colours of the reels.
 */
type Props = {
  reel: Reel
  episode: ReelEpisode | undefined
  bottomOffset: number
  styling: PlayerDescriptor | undefined
  onShare: () => void
}

/**
 * The three round buttons share one look and differ in name, icon and action. The download button
 * brings its own drawing, so it gets the raw styling instead.
 */
export function ActionButtons({ reel, episode, bottomOffset, styling, onShare }: Props) {
  const { isFavorite, isInWatchlist, toggleFavorite, toggleWatchlist } = useFavoriteWatchlist(reel)
  const look = lookOf(styling)
  const pressWatchlist = () => {
    // isInWatchlist is the state before the press, so it also says whether this press removes the
    // reel. Pressing on a listed reel stores true; adding it again stores false and so takes the
    // mark back. The mark is set before the toggle, so that it is there when the list changes.
    verticalReelsStore.getState().setRemovedFromWatchlist(reel._id, isInWatchlist)
    toggleWatchlist()
  }
  // The box lets touches through between its buttons, so a swipe that starts there still reaches
  // the reel. Both feature hooks stand on the left of their &&, so each is called at every render;
  // behind a condition they would break React's rule of a constant hook order.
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

/**
 * Gives the colours of the button that the operator's player descriptor names, or the reels' own
 * pair where any step on the way to its id is missing. The global styles are asked for only once
 * there is an id. The text colour may be undefined, which the return type passes on to the icon.
 */
function lookOf(styling: PlayerDescriptor | undefined): { background: string; color: string | undefined } {
  const button = styling?.components?.button?._id
  if (!button) return { background: REELS_ACTION_BTN_BG, color: REELS_WHITE }
  const { getPressable, getPressableText } = getGlobalStyles()
  return { background: getPressable(button).backgroundColor, color: getPressableText(button).color }
}

/**
 * The colours are typed by what lookOf returns, so that its result can be spread into a button as
 * it is.
 */
type ButtonProps = ReturnType<typeof lookOf> & {
  name: string
  /**
   * Left out for share, which has no state: aria-pressed is then undefined, and the button isn't
   * announced as a toggle.
   */
  isOn?: boolean
  icon: IconDefinition
  onPress: () => void
}

/**
 * The name does double duty: it is part of the test ID and also the key of the spoken label,
 * except that share is looked up as share_content. A new name therefore needs a text of the same
 * key. A radius of 24 is more than half of the 46 wide box, which makes it a circle.
 */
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
