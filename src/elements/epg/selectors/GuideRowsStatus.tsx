import { isTV } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { LiveRegion, VisuallyHidden } from '../../../kit/components/texts/LiveRegion'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'

type Props = {
  rows: readonly unknown[]
  isFiltered: boolean
  /** Prefix of the test ids. */
  testID: string
}

/** Shows a message if a guide has no rows. */
export const GuideRowsStatus = ({ rows, ...messageProps }: Props) => (
  <LiveRegion style={rows.length === 0 ? { flex: 1 } : { position: 'absolute' }}>
    {rows.length === 0 ? (
      <NoRows {...messageProps} />
    ) : (
      messageProps.isFiltered &&
      !isTV() && <VisuallyHidden>{`${getTranslation('search_results')}: ${rows.length}`}</VisuallyHidden>
    )}
  </LiveRegion>
)

function NoRows({ isFiltered, testID }: Omit<Props, 'rows'>) {
  const line = (key: string, size: string, fontWeight: 'bold' | 'normal' = 'normal') => (
    <Text
      testID={`${testID}_no_content_text_label`}
      style={{ color: ON_PAGE_COLOR, fontSize: getFontSize(size), fontWeight, textAlign: 'center' }}
    >
      {getTranslation(key)}
    </Text>
  )
  return (
    <View
      testID={`${testID}_no_content_view_container`}
      style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: s(6) }}
    >
      {isFiltered && line('no_shows_found', 'text-2xl', 'bold')}
      {line(isFiltered ? 'try_adjusting_search_filters' : 'no_content', 'text-lg')}
    </View>
  )
}
