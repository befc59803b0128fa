// The library's list of past searches.
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { useCallback } from 'react'
import { getContentInset } from '../../base/app/layout/contentInsets'
import { getContentAreaWidth } from '../../base/app/layout/contentWidth'
import { getFontSize } from '../../base/app/layout/fontSize'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { s } from '../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../base/app/layout/useContentBottomPadding'
import { Navigation } from '../../base/app/routes/navigation'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { searchStore } from '../../base/app/stores/searchStore'
import { a11yProps, testID } from '../../base/app/testId'
import { useFirstFocusToken } from '../../elements/rails/useFirstFocusToken'
import { getCorrectColumns } from '../../elements/tiles/gridColumns'
import { ButtonFrame } from '../../kit/components/buttons/ButtonFrame'
import { buttonLookById } from '../../kit/components/buttons/buttonLook'
import { xmark } from '../../kit/components/icons/glyphs'
import { Icon } from '../../kit/components/icons/Icon'
import type { FirstFocusToken } from '../../kit/components/Pressable'
import { Text } from '../../kit/components/texts/Text'
import { FocusGroup } from '../../kit/focus/FocusGroup'
import { type CellInfo, ItemSizeEvaluator } from '../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../kit/focus/primitives'
import { removeSearchFromHistory } from '../../services/profiles/lists/searchHistory'
import { getLibraryPlaylistColumns } from './columns'
import { TYPES_FOCUS_KEY } from './LibrarySectionHeader'

const GAP = 5
const HEIGHT = 64

function openPastSearch(query: string): void {
  searchStore.getState().setQuery(query)
  Navigation.navigate(ScreenNames.Search)
}

export function LibrarySearchesBody() {
  const searches = useProfileStore(state => state.currentProfile.searches) ?? []
  const { left } = useNavigationClearance()
  const firstFocus = useFirstFocusToken(true)
  const renderItem = useCallback(
    ({ item, index }: CellInfo<string>) => (
      <SearchTile query={item} index={index} firstFocus={index === 0 ? firstFocus : undefined} />
    ),
    [firstFocus],
  )
  return (
    <View testID="library_searches_container" style={{ flex: 1, marginLeft: left, width: getContentAreaWidth() }}>
      <ItemSizeEvaluator
        type="grid"
        focusKey="library-searches"
        numColumns={getCorrectColumns({ layout: getLibraryPlaylistColumns() }, 'Widescreen')}
        data={searches}
        renderItem={renderItem}
        keyExtractor={query => query}
        itemSize={s(HEIGHT)}
        itemSeperatorSize={s(GAP)}
        nextFocusLeft={['side-menu']}
        nextFocusUp={[TYPES_FOCUS_KEY, 'back-button']}
        contentContainerStyle={{
          paddingTop: s(GAP),
          paddingHorizontal: Math.max(0, getContentInset('content') - s(GAP) / 2),
          paddingBottom: useContentBottomPadding(),
        }}
      />
    </View>
  )
}

function SearchTile({ query, index, firstFocus }: { query: string; index: number; firstFocus?: FirstFocusToken }) {
  const { box, label, color } = buttonLookById('')
  const size = getFontSize('text-base')
  const id = query || index
  return (
    <FocusGroup style={[box, { flexDirection: 'row', height: s(HEIGHT), marginHorizontal: s(GAP / 2) }]}>
      <ButtonFrame
        testID={testID('library_searches', 'tile', id)}
        accessibilityLabel={query}
        hasPreferredFocus={firstFocus}
        onPress={() => openPastSearch(query)}
        style={{
          flex: 1,
          minWidth: 0,
          flexDirection: 'row',
          justifyContent: 'flex-start',
          gap: s(10),
          paddingHorizontal: s(12),
          borderRadius: box.borderRadius,
        }}
      >
        <Icon icon={faMagnifyingGlass} size={size} color={color} />
        <Text numberOfLines={1} style={[label, { fontSize: size }]}>
          {query}
        </Text>
      </ButtonFrame>
      <ButtonFrame
        {...a11yProps(['library_searches', 'remove', 'button', id], 'remove')}
        focusOptions={{ guarded: true }}
        onPress={() => removeSearchFromHistory(query)}
        style={{ width: s(40), borderRadius: box.borderRadius }}
      >
        <Icon icon={xmark} size={size} color={color} />
      </ButtonFrame>
    </FocusGroup>
  )
}
