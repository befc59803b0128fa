import type { ReactNode } from 'react'
import { isLeftNavigator } from '../../../base/app/routes/navigatorTypes'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { MENU_BELOW } from '../../../kit/focus/focusKeys'
import type { Style } from '../../../kit/focus/primitives'
import { GRID_FOCUS_KEY } from '../grid/gridMoves'

/** The row of selectors above a grid. */
export const SelectorRow = ({ testID, style, children }: { testID: string; style: Style; children: ReactNode }) => (
  <FocusGroup
    testID={testID}
    nextFocusUp="top-menu"
    nextFocusLeft={isLeftNavigator() ? 'side-menu' : undefined}
    nextFocusDown={[GRID_FOCUS_KEY, ...MENU_BELOW]}
    style={[{ flexDirection: 'row', alignItems: 'center' }, style]}
  >
    {children}
  </FocusGroup>
)
