import type { ReactNode } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { getFocusOptions } from '../../../elements/screen/focusOptions'
import { usePageTypeReport } from '../../../elements/screen/usePageReport'
import { Screen } from '../../../kit/focus/Screen'
import { SettingsHeaderCard } from '../SettingsHeaderCard'
import { SettingsScrollContent } from './SettingsScrollContent'

type Props = {
  /** Prefix of the page's test ids. */
  name: string
  headingID?: string
  titleKey: string
  subtitleKey: string
  /** The name of the page in reports. */
  pageType: string
  children?: ReactNode
}

/** A page within the settings: a heading above scrollable cards. */
export function SettingsPageFrame(props: Props) {
  const { name, headingID = `${name}_view_container`, titleKey, subtitleKey, pageType, children } = props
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
      <SettingsHeaderCard titleKey={titleKey} subtitleKey={subtitleKey} testID={headingID} />
      <SettingsScrollContent testID={`${name}_scrollview_element`}>{children}</SettingsScrollContent>
    </Screen>
  )
}
