import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { useContentBottomPadding } from '../../base/app/layout/useContentBottomPadding'
import { useRealDimensions } from '../../base/app/layout/windowDimensions'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { testID } from '../../base/app/testId'
import { EmptyStateButton } from '../../kit/components/buttons/EmptyStateButton'
import { FocusGroup } from '../../kit/focus/FocusGroup'
import { MENU_BELOW } from '../../kit/focus/focusKeys'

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
