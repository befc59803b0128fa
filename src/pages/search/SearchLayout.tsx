// The search page of phones, tablets and browsers.

import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { type contentStore, useContentStore } from '../../base/app/stores/contentStore'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { ContentRefreshAndLoginRequest } from '../../elements/screen/ContentRefreshAndLoginRequest'
import { ElementList } from '../../elements/screen/ElementList'
import { HeaderElements } from '../../elements/screen/header/HeaderElements'
import { ScrollingPage } from '../../elements/screen/layouts/ScrollingPage'
import { usePageReport } from '../../elements/screen/usePageReport'
import { useScreenBack } from '../../elements/screen/useScreenBack'
import { FocusableLoader } from '../../kit/components/FocusableLoader'
import { View } from '../../kit/focus/primitives'
import type { SearchLayoutProps } from './Search'
import { Notice, Results, SearchNotices } from './SearchNotices'
import { useSearchScreen } from './useSearchScreen'

const NO_ELEMENTS: never[] = []

const isCatalogueEmpty = ({ bundles }: ReturnType<typeof contentStore.getState>) =>
  Object.values(bundles).every(({ categories }) => categories.length === 0)

export function SearchLayout({ route, screen }: SearchLayoutProps) {
  const translate = useTranslation()
  const search = useSearchScreen()
  useScreenBack(ScreenNames.Search, screen)
  usePageReport(screen)
  const hasNoCatalogue = useContentStore(isCatalogueEmpty)
  const { top } = useNavigationClearance()
  const contentId = route.params?.contentId
  return (
    <View testID="page_wrapper_view_container" style={{ width: '100%', height: '100%' }}>
      <ScrollingPage type={ScreenNames.Search} testID="Search_root_page_view_container">
        <View style={{ paddingTop: top }}>
          <HeaderElements elements={screen.header} />
          <FocusableLoader focusKey="content-loader-focus">
            <Results evaluation={search}>
              <ElementList
                elements={screen.content ?? NO_ELEMENTS}
                // The results take the first focus if the page has no text field.
                hasPreferredFocus={!screen.header?.some(entry => entry?.searchbars)}
                contentId={typeof contentId === 'string' ? contentId : undefined}
                filterNonSearchElements={search.showsResults}
                onHasContentChange={search.handleHasContentChange}
              />
            </Results>
          </FocusableLoader>
        </View>
      </ScrollingPage>
      <SearchNotices evaluation={search} maxLength={12} ellipsis="..." />
      {!search.showsResults && hasNoCatalogue && (
        <Notice testID="search_nothing" title={translate('no_search_available')} />
      )}
      <ContentRefreshAndLoginRequest />
    </View>
  )
}
