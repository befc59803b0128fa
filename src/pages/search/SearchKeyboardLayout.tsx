// The search page of televisions: the keyboard and suggestions on the left, the results on the right.
import { type CSSProperties, useCallback, useRef, useState } from 'react'
import { isAndroidTV, isFireTV } from '../../base/app/device/platform'
import { getContentAreaWidth } from '../../base/app/layout/contentWidth'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { s } from '../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../base/app/layout/useContentBottomPadding'
import { useRealDimensions } from '../../base/app/layout/windowDimensions'
import { isLeftNavigator } from '../../base/app/routes/navigatorTypes'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useSearchStore } from '../../base/app/stores/searchStore'
import type { HeaderDescriptor } from '../../base/schemas/descriptor/header'
import { FOCUS_SCALE_MARGIN } from '../../elements/rails/frame/RailFrame'
import { SearchBar, SearchDisplayBar } from '../../elements/rails/grids/SearchBar'
import { ElementList } from '../../elements/screen/ElementList'
import { getFocusOptions } from '../../elements/screen/focusOptions'
import { usePageReport } from '../../elements/screen/usePageReport'
import { useScreenBack } from '../../elements/screen/useScreenBack'
import { FocusGroup } from '../../kit/focus/FocusGroup'
import { View } from '../../kit/focus/primitives'
import { type ScrollHandle, ScrollView } from '../../kit/focus/scrolling/ScrollView'
import { DEFAULT_VIEWPORT_OFFSET, ViewportOffsetScope } from '../../kit/focus/scrolling/scrollHints'
import type { SearchLayoutProps } from './Search'
import { SearchHistory } from './SearchHistory'
import { Results, SearchNotices } from './SearchNotices'
import { Suggestions } from './Suggestions'
import { replaceQueryOnFirstLetter, saveSearchToHistory, setValue, useSearchScreen } from './useSearchScreen'
import './search.css'

/** Width of the panel with the keyboard and the suggestions, in design units. */
const PANEL_WIDTH = 210
/** How far the panel moves when a suggestion gets the focus, in design units. */
const RAISED_OFFSET = -250
const NO_ELEMENTS: never[] = []

export function SearchKeyboardLayout({ screen }: SearchLayoutProps) {
  const search = useSearchScreen()
  useScreenBack(ScreenNames.Search, screen)
  usePageReport(screen)
  const { height } = useRealDimensions()
  const { top, bottom, left } = useNavigationClearance()
  const gap = s(isLeftNavigator() && (isAndroidTV() || isFireTV()) ? 6 : 2)
  const resultsWidth = getContentAreaWidth() - s(PANEL_WIDTH) - gap
  const styling = screen.header?.[0]?.searchbars

  const panel = useRef<HTMLDivElement>(null)
  const results = useRef<ScrollHandle>(null)
  const raise = useCallback((isRaised: boolean) => {
    panel.current?.toggleAttribute('data-raised', isRaised)
    results.current?.scrollToOffset({ offset: 0, animated: isRaised })
  }, [])
  const lower = useCallback(() => raise(false), [raise])

  return (
    <View style={{ flexDirection: 'row', marginTop: s(20) + top, height: height - s(20) - top }}>
      <View
        ref={panel}
        className="search-panel"
        style={
          { width: s(PANEL_WIDTH), marginLeft: left + gap, '--raised-offset': `${s(RAISED_OFFSET)}px` } as CSSProperties
        }
      >
        {styling && (
          <View className="search-keyboard">
            <Keyboard styling={styling} onFocus={lower} />
          </View>
        )}
        <Suggestions styling={styling} height={height - s(80) - top - bottom} onFocus={() => raise(true)} />
      </View>
      <View style={{ width: resultsWidth }}>
        <ScrollView
          ref={results}
          style={{ width: resultsWidth + s(FOCUS_SCALE_MARGIN), height: '100%', marginLeft: -s(FOCUS_SCALE_MARGIN) }}
          contentContainerStyle={{ paddingLeft: s(FOCUS_SCALE_MARGIN), paddingBottom: useContentBottomPadding() }}
        >
          {styling && (
            <FocusGroup nextFocusLeft="small-keyboard">
              <TypedQuery styling={styling} onPress={lower} />
            </FocusGroup>
          )}
          <SearchHistory styling={styling} onPress={setValue} />
          <View style={{ height: s(8) }} />
          <Results evaluation={search}>
            <ViewportOffsetScope viewportOffset={DEFAULT_VIEWPORT_OFFSET}>
              <ElementList
                elements={screen.content ?? NO_ELEMENTS}
                availableWidth={resultsWidth}
                // The keyboard takes the first focus, and arriving results must not take it away.
                hasPreferredFocus={!styling}
                nextFocusLeft="small-keyboard"
                filterNonSearchElements={search.showsResults}
                onHasContentChange={search.handleHasContentChange}
              />
            </ViewportOffsetScope>
          </Results>
        </ScrollView>
        <SearchNotices evaluation={search} maxLength={20} ellipsis="…" />
      </View>
    </View>
  )
}

type Styled = { styling: HeaderDescriptor['searchbars'] }

function Keyboard({ styling, onFocus }: Styled & { onFocus: () => void }) {
  const [handleText] = useState(replaceQueryOnFirstLetter)
  return (
    <SearchBar
      styling={styling}
      value={useSearchStore(state => state.query)}
      onChangeText={handleText}
      onKeyboardFocus={onFocus}
      onKeyboardBlur={saveSearchToHistory}
      nextFocusUp={getFocusOptions('content-screen').nextFocusUp}
    />
  )
}

const TypedQuery = ({ styling, onPress }: Styled & { onPress: () => void }) => (
  <SearchDisplayBar styling={styling} value={useSearchStore(state => state.query)} onPress={onPress} />
)
