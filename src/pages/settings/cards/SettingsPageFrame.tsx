import type { ReactNode } from 'react'
import { s } from '../../../app/layout/sizes'
import { Screen } from '../../../focus/Screen'
import { getFocusOptions } from '../../../screen/focusOptions'
import { usePageTypeReport } from '../../../screen/usePageReport'
import { SettingsHeaderCard } from '../SettingsHeaderCard'

type Props = {
  titleKey: string
  subtitleKey: string
  /** Of the heading. */
  testID: string
  /** The name of the page in reports. */
  pageType: string
  children?: ReactNode
}

/** A page inside the settings: its heading over its cards, and the list of all settings to its left. */
export function SettingsPageFrame({ titleKey, subtitleKey, testID, pageType, children }: Props) {
  usePageTypeReport(pageType)
  return (
    <Screen
      style={{ flex: 1, minHeight: 0, gap: s(8) }}
      focusOptions={{
        ...getFocusOptions('settings-screen', 'settings-screen'),
        trapFocusUp: true,
        trapFocusDown: true,
      }}
    >
      <SettingsHeaderCard titleKey={titleKey} subtitleKey={subtitleKey} testID={testID} />
      {children}
    </Screen>
  )
}
