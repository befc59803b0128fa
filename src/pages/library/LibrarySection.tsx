import { useRef, useState } from 'react'
import { useMemo } from '../../base/app/layout/layoutMemo'
import type { Route } from '../../base/app/routes/routeTree'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useAppStore } from '../../base/app/stores/appStore'
import { useContentStore } from '../../base/app/stores/contentStore'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { Grid } from '../../elements/rails/grids/Grid'
import { ManageEntriesButton } from '../../elements/screen/categories/ManageEntriesButton'
import { getFocusOptions } from '../../elements/screen/focusOptions'
import { useContentTop } from '../../elements/screen/layouts/useContentTop'
import { useScreenBack } from '../../elements/screen/useScreenBack'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
import { FocusGroup } from '../../kit/focus/FocusGroup'
import { View } from '../../kit/focus/primitives'
import { getLibraryColumns } from './columns'
import { LibraryPlaylistsBody } from './LibraryPlaylistsBody'
import { LibrarySearchesBody } from './LibrarySearchesBody'
import { LibrarySectionEmpty, NoContent } from './LibrarySectionEmpty'
import { LibrarySectionHeader, TYPES_FOCUS_KEY } from './LibrarySectionHeader'
import { sectionLabel, typeLabel } from './labels'
import { usePillStyleId } from './menuStyling'
import { selectPlaylistKind } from './playlistKind'
import { buildLibraryRailStyling, getLibraryTypes, type LibraryType, type Section } from './sections'
import { useLibraryItems } from './useLibraryItems'

const SECTIONS: readonly unknown[] = ['favorites', 'watchlist', 'downloads', 'recordings', 'playlists', 'searches']
const SCREEN = { type: ScreenNames.Library }

export const toLibrarySection = (parameter: unknown): Section =>
  SECTIONS.includes(parameter) ? (parameter as Section) : 'favorites'

export const LibrarySection = ({ route }: { route: Route }) => (
  <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
    <LibrarySectionView section={toLibrarySection(route.params?.section)} />
  </ScreenWrapper>
)

function LibrarySectionView({ section }: { section: Section }) {
  useScreenBack(ScreenNames.Library, SCREEN)
  const types = useTypes(section)
  const [selectedType, setSelectedType] = useState('')
  const playlistKind = useContentStore(state => state.playlistNav.selectedKind)
  const wantedType = section === 'playlists' ? playlistKind : selectedType
  const active = types.find(({ type }) => type === wantedType) ?? types[0]
  const buttonStyleId = usePillStyleId()
  // Whether a new grid takes the focus.
  const takesFocus = useRef(true)

  function choose(type: string): void {
    takesFocus.current = false
    if (section === 'playlists') selectPlaylistKind(type === 'video' ? 'video' : 'audio')
    else setSelectedType(type)
  }

  return (
    <View testID="library_section_screen_container" style={{ flex: 1, paddingTop: useContentTop() }}>
      <LibrarySectionHeader
        title={sectionLabel(section)}
        options={types.map(({ type }) => ({ key: type, label: typeLabel(type) }))}
        activeKey={active?.type ?? ''}
        onSelect={choose}
        buttonStyleId={buttonStyleId}
        leading={
          section === 'playlists' && (
            <ManageEntriesButton
              buttonStyleId={buttonStyleId}
              testID="library_playlists_management_button"
              focusOptions={{
                focusKey: 'library-playlists-add',
                nextFocusRight: [TYPES_FOCUS_KEY],
                nextFocusUp: ['back-button', 'top-menu'],
              }}
            />
          )
        }
      />
      {/* When the last title is removed, this group keeps the focus in the empty state instead of the header. */}
      <FocusGroup style={{ flex: 1, minHeight: 0 }}>
        <Body section={section} active={active} takesFocus={takesFocus} />
      </FocusGroup>
    </View>
  )
}

function useTypes(section: Section): LibraryType[] {
  const menus = useAppStore(state => state.application.menus)
  const settings = useAppStore(state => state.application.settings)
  const product = useAppStore(state => state.product)
  // biome-ignore lint/correctness/useExhaustiveDependencies: `getLibraryTypes` reads these from the stores
  return useMemo(() => getLibraryTypes(section), [section, menus, settings, product])
}

type BodyProps = { section: Section; active: LibraryType | undefined; takesFocus: { current: boolean } }

function Body({ section, active, takesFocus }: BodyProps) {
  const hasSearches = useProfileStore(state => Boolean(state.currentProfile.searches?.length))
  if (section === 'searches') {
    return hasSearches ? <LibrarySearchesBody /> : <LibrarySectionEmpty section={section} type="" takesFocus />
  }
  if (!active) return <NoContent />
  if (section === 'playlists') return <LibraryPlaylistsBody takesFocus={takesFocus.current} />
  return <Items key={active.type} section={section} active={active} takesFocus={takesFocus} />
}

function Items({ section, active: { type, gridType }, takesFocus }: BodyProps & { active: LibraryType }) {
  const items = useLibraryItems(section, type)
  const styling = useMemo(
    () => ({ ...buildLibraryRailStyling(section, type), layout: getLibraryColumns(gridType) }),
    [section, type, gridType],
  )
  if (items.length === 0) return <LibrarySectionEmpty section={section} type={type} takesFocus={takesFocus.current} />
  return (
    <Grid
      gridType={gridType}
      dataRails={items}
      styling={styling}
      screenNameOverride={type}
      categoryName={sectionLabel(section)}
      initialFocusIndex={takesFocus.current ? 0 : undefined}
      nextFocusUp={TYPES_FOCUS_KEY}
      onFocusGrid={() => {
        takesFocus.current = true
      }}
      onBlurGrid={() => {
        takesFocus.current = false
      }}
    />
  )
}
