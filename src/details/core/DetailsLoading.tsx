import { isTV } from '../../app/device/platform'
import { ActivityIndicator, View } from '../../focus/primitives'
import { ON_PAGE_COLOR } from '../../styles/pageColors'

/** Until the code or the title of a page is there. On a television the page's loader turns already, with the focus. */
export const DetailsLoading = () =>
  !isTV() && (
    <View testID="top_portrait_view_container_4" style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
      <ActivityIndicator testID="top_portrait_view_container_5" color={ON_PAGE_COLOR} />
    </View>
  )
