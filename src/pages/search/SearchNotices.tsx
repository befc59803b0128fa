// The messages of the search page.
import type { ReactNode } from 'react'
import { isTV } from '../../base/app/device/platform'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { useSearchStore } from '../../base/app/stores/searchStore'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { LiveRegion, VisuallyHidden } from '../../kit/components/texts/LiveRegion'
import { Text } from '../../kit/components/texts/Text'
import { ActivityIndicator, StyleSheet, View } from '../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../kit/styles/pageColors'
import { countSearchResults } from '../../services/content/catalogue/search/useSearch'
import {
  hasSearchResults,
  type SearchResultState,
  shouldShowSearchEmptyState,
  shouldShowSearchLoadingIndicator,
  useSearchCondition,
} from './useSearchResultEvaluation'

type Props = {
  evaluation: SearchResultState
  /** Maximum length of the query in the message. */
  maxLength: number
  ellipsis: string
}

export const SearchNotices = (props: Props) => (
  <LiveRegion style={{ position: 'static' }}>
    <CurrentNotice {...props} />
  </LiveRegion>
)

function CurrentNotice({ evaluation, ...note }: Props) {
  const translate = useTranslation()
  const isLoading = useSearchCondition(evaluation, shouldShowSearchLoadingIndicator)
  const isEmpty = useSearchCondition(evaluation, shouldShowSearchEmptyState)
  const hasResults = useSearchCondition(evaluation, hasSearchResults)
  if (isEmpty) return <NothingFound {...note} />
  if (hasResults)
    return !isTV() && <VisuallyHidden>{`${translate('search_results')}: ${countSearchResults()}`}</VisuallyHidden>
  return (
    isLoading && (
      <View testID="search_loading_view_container" pointerEvents="none" style={centred}>
        <ActivityIndicator size={s(20)} color={ON_PAGE_COLOR} />
      </View>
    )
  )
}

function NothingFound({ maxLength, ellipsis }: Omit<Props, 'evaluation'>) {
  const translate = useTranslation()
  const errorKey = useSearchStore(state => state.searchFault)
  const query = useSearchStore(state => state.query)
  const shortQuery = query.length > maxLength ? query.slice(0, maxLength) + ellipsis : query
  return (
    <Notice
      testID="search_empty"
      title={errorKey ? translate(errorKey) : `${translate('no_search_found')} "${shortQuery}"`}
      text={errorKey ? undefined : translate('try_another_search')}
    />
  )
}

export const Notice = ({ testID, title, text }: { testID: string; title: string; text?: string }) => (
  <View testID={`${testID}_view_container`} pointerEvents="none" style={centred}>
    <Text testID={`${testID}_title_text`} style={{ ...textStyle, fontSize: getFontSize('text-lg') }}>
      {title}
    </Text>
    {text && (
      <Text testID={`${testID}_text`} style={{ ...textStyle, fontSize: getFontSize('text-base'), opacity: 0.7 }}>
        {text}
      </Text>
    )}
  </View>
)

const textStyle = { color: ON_PAGE_COLOR, textAlign: 'center' } as const
const centred = {
  ...StyleSheet.absoluteFill,
  alignItems: 'center',
  justifyContent: 'center',
  paddingHorizontal: '10%',
  gap: 8,
} as const

/** Hides the results while the message about an empty or failed search is shown. */
export const Results = ({ evaluation, children }: { evaluation: SearchResultState; children: ReactNode }) => (
  <View style={{ opacity: useSearchCondition(evaluation, shouldShowSearchEmptyState) ? 0 : 1 }}>{children}</View>
)
