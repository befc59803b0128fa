import { faBookmark } from '@fortawesome/free-regular-svg-icons/faBookmark'
import { Icon } from '../../../kit/components/icons/Icon'
import { View } from '../../../kit/focus/primitives'

type Props = { width: number; height: number; borderRadius?: number; iconSize?: number }

const PLAYLIST_EMPTY_ART_COLORS = ['#2a2a2a', '#111111']

/** The placeholder for a playlist without a cover. */
export const PlaylistEmptyArt = ({ width, height, borderRadius, iconSize = Math.round(height / 3) }: Props) => (
  <View
    style={{
      width,
      height,
      borderRadius,
      alignItems: 'center',
      justifyContent: 'center',
      overflow: 'hidden',
      backgroundImage: `linear-gradient(to bottom right, ${PLAYLIST_EMPTY_ART_COLORS.join()})`,
    }}
  >
    <Icon icon={faBookmark} color="#ffffff" size={iconSize} />
  </View>
)
