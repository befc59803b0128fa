import { useCallback } from 'react'
import { getFontSize } from '../../base/app/layout/fontSize'
import { memo } from '../../base/app/layout/layoutMemo'
import { s } from '../../base/app/layout/sizes'
import { searchStore } from '../../base/app/stores/searchStore'
import { a11yProps } from '../../base/app/testId'
import type { HeaderDescriptor } from '../../base/schemas/descriptor/header'
import { ButtonFrame } from '../../kit/components/buttons/ButtonFrame'
import { buttonLookById } from '../../kit/components/buttons/buttonLook'
import { Text } from '../../kit/components/texts/Text'
import { type CellInfo, ItemSizeEvaluator } from '../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../kit/focus/primitives'
import type { SearchSuggestion } from '../../services/content/catalogue/search/localSearch'
import { useSuggestions } from './useSearchScreen'

type Styling = HeaderDescriptor['searchbars']

const HEIGHT = 30
const GAP = 5

/** Names from the search results, below the television's keyboard. */
export const Suggestions = memo(function Suggestions(props: { styling: Styling; height: number; onFocus: () => void }) {
  const { styling, height, onFocus } = props
  const suggestions = useSuggestions()
  const renderItem = useCallback(
    ({ item, index }: CellInfo<SearchSuggestion>) => <SuggestionTile item={item} index={index} styling={styling} />,
    [styling],
  )
  return (
    <View style={{ height }}>
      <ItemSizeEvaluator
        focusKey="suggestion-tile"
        data={suggestions}
        renderItem={renderItem}
        keyExtractor={({ name }) => name}
        itemSize={s(HEIGHT)}
        itemSeperatorSize={s(GAP)}
        nextFocusRight="search-bar"
        trapFocusDown
        onFocus={onFocus}
      />
    </View>
  )
})

function SuggestionTile({ item, index, styling }: { item: SearchSuggestion; index: number; styling: Styling }) {
  const { box, label } = buttonLookById(styling?.components?.button?._id)
  const { name, type } = item
  return (
    <ButtonFrame
      {...a11yProps(['search', 'suggestion', 'tile', index])}
      focusOptions={{ focusKey: `suggestion-tile-${index}` }}
      onPress={() => {
        const search = type === 'Actor' ? 'Actor' : 'Title'
        searchStore.getState().setQuery(name, { search, type, autocomplete: name })
      }}
      style={[
        { width: s(190), height: s(HEIGHT), paddingHorizontal: s(10), alignItems: 'flex-start' },
        { ...box, backgroundColor: TILE_BACKGROUND },
      ]}
    >
      <Text numberOfLines={1} style={[label, { fontSize: getFontSize('text-base') }]}>
        {name}
      </Text>
    </ButtonFrame>
  )
}

const TILE_BACKGROUND = 'rgba(255, 255, 255, 0.1)'
