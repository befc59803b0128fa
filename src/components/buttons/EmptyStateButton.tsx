/*
 * Shows one translated message in two forms, chosen by the platform. Off a television it is plain
 * centred text, which can't be pressed. On a television it is a button that asks for the focus,
 * since a page without content may offer nothing else to hold it.
 */
import { memo } from 'react'
import { isTV } from '../../app/device/platform'
import { getFontSize } from '../../app/layout/fontSize'
import { getRealWidth, s } from '../../app/layout/sizes'
import { a11yProps, testID } from '../../app/testId'
import { getTranslation } from '../../app/texts/texts'
import { ON_PAGE } from '../../styles/pageColors'
import { Text } from '../texts/Text'
import { ButtonFrame } from './ButtonFrame'
import { componentLook } from './buttonLook'
import { useSignInButton } from './FormButton'
import { focusMenuEntry } from './menuEntry'

type Props = {
  /** The key of what it says. */
  text: string
  /**
   * This, `hasPreferredFocus` and `focusKey` count only on a television; the plain text ignores
   * them.
   */
  onPress?: () => void
  hasPreferredFocus?: boolean
  focusKey?: string
  testIDPrefix?: string
}

/** Says why a page is empty. On a television it also holds the focus, and leads back to the menu. */
export const EmptyStateButton = memo(function EmptyStateButton(props: Props) {
  // Without a handler of the caller's, a press goes to the page's menu entry, or to the first of
  // the menus or the content that exists.
  const { text, onPress = focusMenuEntry, hasPreferredFocus = true, testIDPrefix = 'empty_state' } = props
  const { focusKey = 'empty-state-button' } = props
  // Read before the platform is asked, so that the hook runs whichever form is drawn.
  const look = componentLook(useSignInButton())
  const message = getTranslation(text)
  if (!isTV()) {
    return (
      <Text
        testID={testID(testIDPrefix, 'text', 'label')}
        style={{
          alignSelf: 'center',
          maxWidth: '85%',
          textAlign: 'center',
          color: ON_PAGE,
          fontSize: getFontSize('text-lg'),
        }}
      >
        {message}
      </Text>
    )
  }
  return (
    <ButtonFrame
      {...a11yProps([testIDPrefix, 'button'], text)}
      onPress={onPress}
      hasPreferredFocus={hasPreferredFocus}
      focusOptions={{ focusKey, nextFocusLeft: 'side-menu' }}
      style={[{ marginTop: s(10), width: getRealWidth() * 0.4, height: s(50), paddingHorizontal: s(20) }, look.box]}
    >
      <Text numberOfLines={2} style={[look.label, { fontSize: getFontSize('text-base'), textAlign: 'center' }]}>
        {message}
      </Text>
    </ButtonFrame>
  )
})
