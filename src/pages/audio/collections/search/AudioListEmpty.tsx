import { s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import { CentredText } from '../../../../kit/components/texts/CentredText'
import { View } from '../../../../kit/focus/primitives'

const MAX_QUERY_LENGTH = 12

function emptyListTitle(query: string): string {
  const searched = query.trim()
  if (!searched) return getTranslation('no_content')
  const shortQuery = searched.length > MAX_QUERY_LENGTH ? `${searched.slice(0, MAX_QUERY_LENGTH)}...` : searched
  return `${getTranslation('no_search_found')} "${shortQuery}"`
}

/** The message in an empty list, or after a search without results. */
export const AudioListEmpty = ({ query }: { query: string }) => (
  <View
    testID="audiolist_empty_view_container"
    style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: s(4) }}
  >
    <CentredText size="text-base" bold testID="audiolist_empty_title_text_label">
      {emptyListTitle(query)}
    </CentredText>
    {query.trim() !== '' && (
      <CentredText size="text-sm" testID="audiolist_empty_subtext_text_label">
        {getTranslation('audio_no_results_hint')}
      </CentredText>
    )}
  </View>
)
