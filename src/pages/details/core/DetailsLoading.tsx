import { isTV } from '../../../base/app/device/platform'
import { ActivityIndicator, View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'

/** Shown while the code or the title of a page is loading, except on televisions. */
export const DetailsLoading = () =>
  !isTV() && (
    <View testID="top_portrait_view_container_4" style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
      <ActivityIndicator testID="top_portrait_view_container_5" color={ON_PAGE_COLOR} />
    </View>
  )
