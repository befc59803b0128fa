// The back button, and the tabs for single reels and series.
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { Navigation } from '../../../base/app/routes/navigation'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../../kit/components/icons/Icon'
import { Pressable } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import type { VerticalsType } from '../../../services/verticals/reel'
import { REELS_INACTIVE_TAB_WHITE, REELS_WHITE } from '../../../services/verticals/reelsLook'

export const TOP_TABS_HEIGHT = 46

const TABS: Record<VerticalsType, { id: string; label: string }> = {
  single: { id: 'verticals', label: 'singles' },
  series: { id: 'series', label: 'series' },
}

type Props = {
  topInset: number
  feedType: VerticalsType
  onChangeFeedType: (type: VerticalsType) => void
  /** The types that have a reel to play. */
  availableTypes: readonly VerticalsType[]
}

export function TopTabs({ topInset, feedType, onChangeFeedType, availableTypes }: Props) {
  const edge = s(TOP_TABS_HEIGHT)
  return (
    <View
      pointerEvents="box-none"
      style={{
        position: 'absolute',
        top: topInset,
        right: 0,
        left: 0,
        height: edge,
        flexDirection: 'row',
        alignItems: 'center',
        justifyContent: 'center',
        gap: s(20),
      }}
    >
      <Pressable
        {...a11yProps(['verticals', 'back', 'button'], 'back')}
        focusable={false}
        style={{
          position: 'absolute',
          top: 0,
          left: s(16),
          width: edge,
          height: edge,
          alignItems: 'center',
          justifyContent: 'center',
        }}
        onPress={() => Navigation.goBack()}
      >
        <Icon icon={faArrowLeft} color={REELS_WHITE} size={s(18)} />
      </Pressable>
      {availableTypes.map(type => (
        <Pressable
          key={type}
          {...a11yProps(['verticals', 'tab', TABS[type].id, 'button'])}
          focusable={false}
          aria-pressed={type === feedType}
          style={{ height: edge, justifyContent: 'center' }}
          onPress={() => onChangeFeedType(type)}
        >
          <Text
            style={{
              color: type === feedType ? REELS_WHITE : REELS_INACTIVE_TAB_WHITE,
              fontSize: getFontSize('text-xl'),
              fontWeight: 700,
            }}
          >
            {getTranslation(TABS[type].label)}
          </Text>
        </Pressable>
      ))}
    </View>
  )
}
