import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { getTranslation } from '../../app/texts/texts'
import { Text } from '../../components/texts/Text'
import { View } from '../../focus/primitives'
import { ON_PAGE } from '../../styles/pageColors'

/** What a guide says in place of its rows. `testID` is the beginning of the guide's own. */
export function NoRows({ isNarrowed, testID }: { isNarrowed: boolean; testID: string }) {
  const line = (key: string, size: string, fontWeight: 'bold' | 'normal' = 'normal') => (
    <Text
      testID={`${testID}_no_content_text_label`}
      style={{ color: ON_PAGE, fontSize: getFontSize(size), fontWeight, textAlign: 'center' }}
    >
      {getTranslation(key)}
    </Text>
  )
  return (
    <View
      testID={`${testID}_no_content_view_container`}
      style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: s(6) }}
    >
      {isNarrowed && line('no_shows_found', 'text-2xl', 'bold')}
      {line(isNarrowed ? 'try_adjusting_search_filters' : 'no_content', 'text-lg')}
    </View>
  )
}
