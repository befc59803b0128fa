import { PageType } from '../../diagnostics/service/reports/reportTypes'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'

/** Tells how updates arrive. */
export const UpdatesScreen = () => (
  <SettingsPageFrame name="updates" titleKey="updates" subtitleKey="update_info" pageType={PageType.UPDATES} />
)
