/*
 * Shows a translated message in place of missing content. On a television it is a focusable
 * button, which gives the remote control a target on an otherwise empty page; pressing it calls
 * `focusNavigationMenu` unless the caller passes another action. Elsewhere it is plain text, and
 * the press and focus props have no effect.
 */
import { isTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { memo } from '../../../base/app/layout/layoutMemo'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { a11yProps, testID } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { useFocusStyles } from '../../styles/focusStyles'
import { ON_PAGE_COLOR } from '../../styles/pageColors'
import { Pressable } from '../Pressable'
import { Text } from '../texts/Text'
import { focusNavigationMenu } from './focusNavigationMenu'

type Props = {
  /** Text key of the message. */
  text: string
  onPress?: () => void
  hasPreferredFocus?: boolean
  focusKey?: string
  testIDPrefix?: string
}

/**
 * Used for the transparent border at rest and for the focus border, so the frame has the same
 * width in both states.
 */
const FRAME_WIDTH = 2

/** Explains why a page or a list is empty. On a television, the message is a button. */
export const EmptyStateButton = memo(function EmptyStateButton(props: Props) {
  // The button asks for the initial focus by default; pass `false` where something else should
  // start with it.
  const { text, onPress = focusNavigationMenu, hasPreferredFocus = true, testIDPrefix = 'empty_state' } = props
  const { focusKey = 'empty-state-button' } = props
  // Read before the platform check because it comes from a hook. If the theme has no colour, or an
  // empty one, the focus border uses the page's text colour.
  const { backgroundColor } = useFocusStyles({ elementType: 'Buttons' }).focus
  const message = getTranslation(text)
  const label = { textAlign: 'center', color: ON_PAGE_COLOR, fontSize: getFontSize('text-lg') } as const
  if (!isTV()) {
    return (
      <Text testID={testID(testIDPrefix, 'text', 'label')} style={{ ...label, alignSelf: 'center', maxWidth: '85%' }}>
        {message}
      </Text>
    )
  }
  return (
    <Pressable
      {...a11yProps([testIDPrefix, 'button'], text)}
      onPress={onPress}
      hasPreferredFocus={hasPreferredFocus}
      focusOptions={{
        focusKey,
        nextFocusLeft: 'side-menu',
        animator: { type: 'border', borderWidth: s(FRAME_WIDTH), borderColor: backgroundColor || ON_PAGE_COLOR },
      }}
      style={{
        alignItems: 'center',
        justifyContent: 'center',
        marginTop: s(10),
        width: getRealWidth() * 0.4,
        height: s(50),
        paddingHorizontal: s(20),
        borderRadius: s(8),
        borderWidth: s(FRAME_WIDTH),
        borderColor: 'transparent',
      }}
    >
      <Text numberOfLines={2} style={label}>
        {message}
      </Text>
    </Pressable>
  )
})
