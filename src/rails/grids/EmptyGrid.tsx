/*
 * Fills the place of a grid's tiles when there are none: a centred button with a message, or just
 * the ground on the screens in SILENT_ON. On mounting it calls the function that dismisses the
 * focusable loader and consumes the first-focus token, whose value it has read beforehand to
 * decide whether the button may take the focus.
 */
import { useEffect, useState } from 'react'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import { useCurrentScreenName } from '../../app/routes/currentScreen'
import { ScreenNames } from '../../app/routes/screenNames'
import { EmptyStateButton } from '../../components/buttons/EmptyStateButton'
import { useFocusableLoaderDismiss } from '../../components/FocusableLoader'
import type { FocusToken } from '../../components/Pressable'
import { FocusGroup } from '../../focus/FocusGroup'
import type { GridStyling } from './gridGeometry'

/** Below the details of a title, a grid without items says nothing. */
const SILENT_ON: readonly string[] = [ScreenNames.Seasons, ScreenNames.Course, ScreenNames.Movie, ScreenNames.Program]

type Props = { name: string; styling: GridStyling; firstFocus: FocusToken }

export function EmptyGrid({ name, styling, firstFocus }: Props) {
  const screenName = useCurrentScreenName()
  const { left } = useNavigationClearance()
  const dismissLoader = useFocusableLoaderDismiss()
  useEffect(dismissLoader, [dismissLoader])
  // Only a page that opens empty gives it the focus: who is typing or choosing a category goes on doing so.
  const [takesFocus] = useState(firstFocus.value)
  // Effects run after the first render, so the state above has read the token before it is
  // consumed, and later renders keep that value. The token is also consumed on silent screens,
  // where no button could take the focus.
  useEffect(() => firstFocus.consume(), [firstFocus])

  const text = screenName === ScreenNames.Recordings ? 'no_recordings' : 'no_content'
  return (
    <FocusGroup
      testID={`${name}_no_content_view_container`}
      nextFocusLeft="side-menu"
      trapFocusDown
      style={{
        flexGrow: 1,
        alignItems: 'center',
        justifyContent: 'center',
        marginLeft: left + s(50),
        marginRight: s(50),
        backgroundColor: styling.placement?.background_color,
      }}
    >
      {!SILENT_ON.includes(screenName) && (
        <EmptyStateButton text={text} testIDPrefix={`${name}_${text}`} hasPreferredFocus={takesFocus} />
      )}
    </FocusGroup>
  )
}
