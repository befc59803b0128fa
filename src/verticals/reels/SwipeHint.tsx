import { faChevronUp } from '@fortawesome/free-solid-svg-icons/faChevronUp'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { getTranslation } from '../../app/texts/texts'
import { Icon } from '../../components/icons/Icon'
import { Text } from '../../components/texts/Text'
import { View } from '../../focus/primitives'
import { REELS_HINT_WHITE } from '../service/reelsLook'

/** Shows new viewers that a swipe leads to the next reel. */
export const SwipeHint = () => (
  <View pointerEvents="none" testID="verticals_swipe_hint" style={{ alignItems: 'center', gap: s(2) }}>
    <Icon icon={faChevronUp} color={REELS_HINT_WHITE} size={s(22)} />
    <Text style={{ color: REELS_HINT_WHITE, fontSize: getFontSize('text-xs'), fontWeight: 700 }}>
      {getTranslation('swipe_for_next')}
    </Text>
  </View>
)
