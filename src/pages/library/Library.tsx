// The library page: buttons for its sections, and rails of titles.
import { useMemo } from '../../base/app/layout/layoutMemo'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { s } from '../../base/app/layout/sizes'
import { useIsFeatureEnabled } from '../../base/app/operator/features'
import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useAppStore } from '../../base/app/stores/appStore'
import { getRailIndent } from '../../elements/rails/frame/RailFrame'
import { NAVIGATION_MENU_TOP_GAP } from '../../elements/screen/categories/menuMeasures'
import { getFocusOptions } from '../../elements/screen/focusOptions'
import { useContentTop } from '../../elements/screen/layouts/useContentTop'
import { useScreenBack } from '../../elements/screen/useScreenBack'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
import { StyleSheet, View } from '../../kit/focus/primitives'
import { buildLibraryRailFocusMap } from './focus'
import { LibraryRails } from './LibraryRails'
import { NoContent } from './LibrarySectionEmpty'
import { LibrarySelector } from './LibrarySelector'
import { sectionLabel } from './labels'
import { getAvailableSections, getLibrarySectionGroups, type Section } from './sections'
import { useLibraryRails } from './useLibraryRails'

const PILLS_KEY = 'library-sections'
const SCREEN = { type: ScreenNames.Library }

export const Library = () => (
  <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
    <LibraryMain />
  </ScreenWrapper>
)

function LibraryMain() {
  useScreenBack(ScreenNames.Library, SCREEN)
  const { options, groups } = useSections()
  const { allRails, visibleRails, onDataChange, isEmpty } = useLibraryRails(groups)
  const { firstRailFocusKey, byRailId, firstOfSections } = useMemo(() => {
    const railsOf = groups.map(({ section }) => ({
      section,
      rails: visibleRails.filter(rail => rail.section === section),
    }))
    const sections = railsOf.map(({ section, rails }) => ({
      section,
      railIds: rails.map(({ styling }) => styling.content?.list?.type ?? ''),
    }))
    return {
      ...buildLibraryRailFocusMap(sections, PILLS_KEY),
      firstOfSections: railsOf.flatMap(({ rails }) => rails[0] ?? []),
    }
  }, [groups, visibleRails])
  // Re-renders when the menu changes its width, which `getRailIndent` depends on.
  useNavigationClearance()
  const leftInset = getRailIndent(ScreenNames.Library)

  return (
    <View testID="library_screen_container" style={{ flex: 1, paddingTop: useContentTop() }}>
      <View
        testID="library_tabs_row"
        style={{
          flexDirection: 'row',
          marginTop: s(NAVIGATION_MENU_TOP_GAP),
          marginBottom: s(8),
          marginLeft: leftInset,
        }}
      >
        <LibrarySelector
          options={options}
          activeKey="all"
          onSelect={openSection}
          focusKey={PILLS_KEY}
          nextFocusUp={['top-menu']}
          nextFocusDown={firstRailFocusKey}
          testIDPrefix="library_sections"
          hasPreferredFocus={isEmpty}
        />
      </View>
      {isEmpty && (
        <View pointerEvents="none" style={StyleSheet.absoluteFill}>
          <NoContent />
        </View>
      )}
      <LibraryRails
        rails={allRails}
        firstOfSections={firstOfSections}
        focusOptions={byRailId}
        leftInset={leftInset}
        onDataChange={onDataChange}
      />
    </View>
  )
}

function openSection(section: Section): void {
  if (section !== 'all') Navigation.push(ScreenNames.Library_Section, { section })
}

function useSections() {
  const [hasFavorites, hasWatchlist] = [useIsFeatureEnabled('favorites'), useIsFeatureEnabled('watchlist')]
  const menus = useAppStore(state => state.application.menus)
  const product = useAppStore(state => state.product)
  const language = useAppStore(state => state.selectedLanguage)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the functions read these from the stores
  return useMemo(
    () => ({
      options: getAvailableSections().map(key => ({ key, label: sectionLabel(key) })),
      groups: getLibrarySectionGroups(),
    }),
    [hasFavorites, hasWatchlist, menus, product, language],
  )
}
