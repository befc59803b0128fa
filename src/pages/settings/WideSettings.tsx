import { isTV } from '../../base/app/device/platform'
import { OVERSCAN } from '../../base/app/layout/contentInsets'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { s } from '../../base/app/layout/sizes'
import { useAppStore } from '../../base/app/stores/appStore'
import { FocusGroup } from '../../kit/focus/FocusGroup'
import { MENU_BELOW } from '../../kit/focus/focusKeys'
import { View } from '../../kit/focus/primitives'
import { ScrollView } from '../../kit/focus/scrolling/ScrollView'
import { parseMeasures } from '../../kit/styles/measures'
import type { AccountAction } from '../../services/account/accountActions'
import type { SettingsEntry } from './entries'
import { initialPageOf, isSettingsPage } from './pages'
import { ENTRY_WIDTH, RenderMenu } from './RenderMenu'
import { SelectedPage, useSelectedPage } from './SelectedPage'
import { useSettingsBottomPadding } from './useSettingsBottomPadding'

type Props = { entries: readonly SettingsEntry[]; onAction: (action: AccountAction) => void }

/** The list of settings, and beside it the page of the selected entry. */
export function WideSettings({ entries, onAction }: Props) {
  const { page, pageKey, select } = useSelectedPage(initialPageOf(entries))
  const clearance = useNavigationClearance()
  const theme = parseMeasures(useAppStore(({ application }) => application.theme?.settings) ?? {})
  const paddingBottom = useSettingsBottomPadding()
  return (
    <View
      testID="settings_index_view_container"
      style={[
        { flex: 1, flexDirection: 'row', padding: s(10), marginTop: clearance.top },
        isTV() && {
          marginBottom: clearance.bottom,
          paddingTop: s(clearance.top ? 10 : OVERSCAN.vertical),
          paddingBottom: s(clearance.bottom ? 10 : OVERSCAN.vertical),
          paddingRight: s(OVERSCAN.horizontal),
        },
      ]}
    >
      <FocusGroup
        testID="settings_index_scrollview_view_container"
        focusKey="settings-buttons"
        nextFocusRight="settings-screen"
        nextFocusLeft="side-menu"
        nextFocusUp="top-menu"
        // Keeps "down" on the last entry from moving the focus to a card beside the list.
        nextFocusDown={MENU_BELOW}
        style={{ width: s(ENTRY_WIDTH.column), marginLeft: clearance.left, zIndex: 1 }}
      >
        <ScrollView
          testID="settings_index_menu_items_scrollview_element"
          // Wide enough for the selected entry, which extends beyond the column.
          style={{ width: s(ENTRY_WIDTH.selected) }}
          contentContainerStyle={{ paddingBottom }}
        >
          {entries.map(item => (
            <RenderMenu
              key={item.menu}
              item={item}
              isSelected={item.menu === page}
              hasPreferredFocus={item.menu === (page ?? entries[0]?.menu)}
              onPress={menu => (isSettingsPage(menu) ? select(menu) : onAction(menu))}
            />
          ))}
        </ScrollView>
      </FocusGroup>
      <View
        testID="settings_index_menu_component_view_container"
        style={{
          flex: 1,
          paddingHorizontal: s(16),
          backgroundColor: theme.background_color1,
          borderRadius: s(theme.border_radius ?? 0),
        }}
      >
        {page && <SelectedPage key={pageKey} page={page} />}
      </View>
    </View>
  )
}
