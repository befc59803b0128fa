import { createContext, type ReactNode, type RefObject, useRef } from 'react'
import { isWebTV } from '../../../app/device/platform'
import { s } from '../../../app/layout/sizes'
import { FocusGroup } from '../../../focus/FocusGroup'
import { type ScrollHandle, ScrollView } from '../../../focus/scrolling/ScrollView'
import { useSettingsBottomPadding } from '../useSettingsBottomPadding'

/** What scrolls the cards around an element. */
export const CardScrollContext = createContext<RefObject<ScrollHandle | null> | undefined>(undefined)

/** The cards of a settings page. */
export function SettingsScrollContent({ testID, children }: { testID: string; children: ReactNode }) {
  const view = useRef<ScrollHandle>(null)
  return (
    <FocusGroup testID={`${testID}_focusgroup`} style={{ flex: 1, minHeight: 0 }}>
      <ScrollView
        ref={view}
        testID={testID}
        style={isWebTV() ? { height: s(405) } : { height: '100%' }}
        // Room for the cards to grow under the focus.
        contentContainerStyle={{ gap: s(8), padding: s(4), paddingBottom: useSettingsBottomPadding() + s(4) }}
      >
        <CardScrollContext value={view}>{children}</CardScrollContext>
      </ScrollView>
    </FocusGroup>
  )
}
