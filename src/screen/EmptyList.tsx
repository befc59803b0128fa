import { useNavigationClearance } from '../app/layout/navigationClearance'
import { useContentBottomPadding } from '../app/layout/useContentBottomPadding'
import { useRealDimensions } from '../app/layout/windowDimensions'
import { ScreenNames } from '../app/routes/screenNames'
import { testID } from '../app/testId'
import { EmptyStateButton } from '../components/buttons/EmptyStateButton'
import { FocusGroup } from '../focus/FocusGroup'
import { MENU_BELOW } from '../focus/focusKeys'

type Props = { screenName: string; hasPreferredFocus?: boolean }

/** The message in the middle of a page without content. */
export function EmptyList({ screenName, hasPreferredFocus }: Props) {
  const { height } = useRealDimensions()
  const { top, left } = useNavigationClearance()
  const bottom = useContentBottomPadding()
  const prefix = testID(screenName, 'no_content')
  return (
    <FocusGroup
      testID={`${prefix}_view_container`}
      nextFocusLeft="side-menu"
      nextFocusDown={MENU_BELOW}
      style={{
        width: '100%',
        height: height - top - bottom,
        paddingLeft: left,
        alignItems: 'center',
        justifyContent: 'center',
      }}
    >
      <EmptyStateButton
        text={screenName === ScreenNames.Downloads ? 'no_downloads' : 'no_content'}
        testIDPrefix={prefix}
        hasPreferredFocus={hasPreferredFocus}
      />
    </FocusGroup>
  )
}
