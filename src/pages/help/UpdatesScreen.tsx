import { PageType } from '../../diagnostics/service/reports/names'
import { View } from '../../focus/primitives'
import { SettingsPageFrame } from '../settings/cards/SettingsPageFrame'

/** Tells how updates arrive. */
export const UpdatesScreen = () => (
  <SettingsPageFrame
    titleKey="updates"
    subtitleKey="update_info"
    testID="updates_view_container"
    pageType={PageType.UPDATES}
  >
    <View testID="updates_view_container_2" style={{ flex: 1 }} />
  </SettingsPageFrame>
)
