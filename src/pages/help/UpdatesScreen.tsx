import { PageType } from '../../services/diagnostics/reports/reportTypes'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'

export const UpdatesScreen = () => (
  <SettingsPageFrame name="updates" titleKey="updates" subtitleKey="update_info" pageType={PageType.UPDATES} />
)
