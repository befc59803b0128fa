import { useState } from 'react'
import { s } from '../../src/base/app/layout/sizes'
import { findScreen } from '../../src/base/app/routes/currentScreen'
import { appStore } from '../../src/base/app/stores/appStore'
import { SearchBar, SearchDisplayBar } from '../../src/elements/rails/grids/SearchBar'
import { ScreenWrapper } from '../../src/kit/components/ScreenWrapper'
import { View } from '../../src/kit/focus/primitives'

/** The keyboard of a search beside the bar that shows the query. A press on the bar clears it. */
export default function Search() {
  const [query, setQuery] = useState('')
  const styling = findScreen(appStore.getState().application, 'Search')?.header?.[0]?.searchbars
  return (
    <ScreenWrapper style={{ flex: 1, flexDirection: 'row', padding: s(48), gap: s(30) }}>
      <SearchBar styling={styling} value={query} onChangeText={setQuery} />
      <View style={{ flex: 1 }}>
        <SearchDisplayBar styling={styling} value={query} onPress={() => setQuery('')} />
      </View>
    </ScreenWrapper>
  )
}
