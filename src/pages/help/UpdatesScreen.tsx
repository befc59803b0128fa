import { PageType } from '../../services/diagnostics/reports/reportTypes'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'

/** Explains how the application is updated. */
export const UpdatesScreen = () => (
  <SettingsPageFrame name="updates" titleKey="updates" subtitleKey="update_info" pageType={PageType.UPDATES} />
)
