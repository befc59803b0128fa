// A screen's categories, seasons or kinds of playlists, as a row of pills or a dropdown.
import { useLayoutEffect } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getContentInset } from '../../../base/app/layout/contentInsets'
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { getRealHeight, s } from '../../../base/app/layout/sizes'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { NAVIGATOR_TYPE } from '../../../base/app/routes/navigatorTypes'
import { useIsCovered } from '../../../base/app/routes/page'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { useNavigationStore } from '../../../base/app/stores/navigationStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { viewerKey } from '../../../base/app/stores/viewer'
import { Dropdown } from '../../../kit/components/dropdown/Dropdown'
import type { FocusKeys } from '../../../kit/focus/nodes'
import { View } from '../../../kit/focus/primitives'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import {
  buildMenuEntries,
  getMenuCategories,
  resolveSelectedEntryIndex,
  selectEntry,
  selectedIndexOf,
} from './categoryEntries'
import { getSettingsButtonStyleId, isCategoryManagementEnabled, ManageEntriesButton } from './ManageEntriesButton'
import { getMenuItemDesignHeight, getMenuItemGap, NAVIGATION_MENU_TOP_GAP } from './menuMeasures'
import { PillRow } from './PillRow'

type Styling = {
  content?: Partial<Record<'show_category_counters' | 'phone_show_menu' | 'enable_category_management', boolean>>
  components?: Partial<Record<'button' | 'button_2nd' | 'dropdown', { _id?: string }>>
}

/** Share of the window's height. */
const DROPDOWN_HEIGHT = 0.35

export const shouldUsePhoneDropdown = (content: Styling['content']): boolean =>
  isPhone() && content?.phone_show_menu !== true

export function NavigationMenu({ styling, railNextFocusUp }: { styling: Styling; railNextFocusUp?: FocusKeys }) {
  const screen = useCurrentScreenName()
  const source = useContentStore(() => getMenuCategories(screen))
  const storedIndex = useContentStore(() => selectedIndexOf(screen))
  const viewer = useProfileStore(viewerKey)
  // Memoized, because the items of each category are counted.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the viewer's profile decides which items count
  const entries = useMemo(() => buildMenuEntries(screen, source), [screen, source, viewer])
  const selectedIndex = resolveSelectedEntryIndex(screen, entries, storedIndex)
  // A covered page must not change the stored category.
  const isCovered = useIsCovered()
  const needsCorrection = selectedIndex !== storedIndex && !isCovered
  useLayoutEffect(() => {
    if (needsCorrection) selectEntry(screen, selectedIndex)
  }, [needsCorrection, screen, selectedIndex])
  const isSplit = useNavigationStore(state => state.navigatorType === NAVIGATOR_TYPE.SPLIT)
  const { getDropdown } = useGlobalStyles()
  const { left } = useNavigationClearance()
  if (entries.length === 0) return null

  const { content, components } = styling
  const inset = getContentInset('content')
  const showsCounters = content?.show_category_counters !== false
  const gearStyleId = isCategoryManagementEnabled(screen, content) && getSettingsButtonStyleId(components)
  const gearWidth = gearStyleId === false ? 0 : s(getMenuItemDesignHeight() + getMenuItemGap())
  return (
    <View
      testID="navigation_menu_container"
      style={{ marginLeft: left + inset, marginRight: inset, marginBottom: inset }}
    >
      {shouldUsePhoneDropdown(content) ? (
        <View
          testID="menu_view_container_6"
          style={{ flexDirection: 'row', marginTop: isSplit ? s(NAVIGATION_MENU_TOP_GAP) : 0 }}
        >
          {gearStyleId !== false && (
            <ManageEntriesButton buttonStyleId={gearStyleId} focusOptions={{ focusKey: 'menu-items-parameters' }} />
          )}
          <Dropdown
            type="Menu"
            dataIn={entries}
            value={entries.find(({ index }) => index === selectedIndex) ?? entries[0]}
            setSelection={entryIndex => selectEntry(screen, entries[entryIndex]?.index ?? entryIndex)}
            styling={getDropdown(components?.dropdown?._id)}
            width={getContentAreaWidth(2 * inset) - gearWidth}
            height={DROPDOWN_HEIGHT * getRealHeight()}
            toggleHeight={s(getMenuItemDesignHeight())}
            showCategoryCounters={showsCounters && screen !== ScreenNames.My_Playlists}
            focusOptions={{ focusKey: 'navigation-menu' }}
          />
        </View>
      ) : (
        <PillRow
          entries={entries}
          selectedIndex={selectedIndex}
          showsCounters={showsCounters}
          buttonId={components?.button?._id}
          gearStyleId={gearStyleId}
          nextFocusUp={railNextFocusUp}
          onSelect={index => selectEntry(screen, index)}
        />
      )}
    </View>
  )
}
