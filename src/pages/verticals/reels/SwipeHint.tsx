import { faChevronUp } from '@fortawesome/free-solid-svg-icons/faChevronUp'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { REELS_HINT_WHITE } from '../../../services/verticals/reelsLook'

/** Shows that a swipe leads to the next reel. */
export const SwipeHint = () => (
  <View pointerEvents="none" testID="verticals_swipe_hint" style={{ alignItems: 'center', gap: s(2) }}>
    <Icon icon={faChevronUp} color={REELS_HINT_WHITE} size={s(22)} />
    <Text style={{ color: REELS_HINT_WHITE, fontSize: getFontSize('text-xs'), fontWeight: 700 }}>
      {getTranslation('swipe_for_next')}
    </Text>
  </View>
)
