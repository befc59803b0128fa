import { createContext, type ReactNode, type RefObject, useRef } from 'react'
import { isWebTV } from '../../../base/app/device/platform'
import { s } from '../../../base/app/layout/sizes'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { type ScrollHandle, ScrollView } from '../../../kit/focus/scrolling/ScrollView'
import { useSettingsBottomPadding } from '../useSettingsBottomPadding'

/** The scroll view around a card. */
export const CardScrollContext = createContext<RefObject<ScrollHandle | null> | undefined>(undefined)

export function SettingsScrollContent({ testID, children }: { testID: string; children: ReactNode }) {
  const view = useRef<ScrollHandle>(null)
  return (
    <FocusGroup testID={`${testID}_focusgroup`} style={{ flex: 1, minHeight: 0 }}>
      <ScrollView
        ref={view}
        testID={testID}
        style={isWebTV() ? { height: s(405) } : { height: '100%' }}
        // Space for the focused card, which grows.
        contentContainerStyle={{ gap: s(8), padding: s(4), paddingBottom: useSettingsBottomPadding() + s(4) }}
      >
        <CardScrollContext value={view}>{children}</CardScrollContext>
      </ScrollView>
    </FocusGroup>
  )
}
