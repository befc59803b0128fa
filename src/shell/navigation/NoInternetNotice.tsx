import { s } from '../../base/app/layout/sizes'
import { CentredText } from '../../kit/components/texts/CentredText'
import { ActivityIndicator, View } from '../../kit/focus/primitives'
import { ON_PAGE_COLOR, PAGE_BACKGROUND_COLOR } from '../../kit/styles/pageColors'

/** The texts aren't translated, because the notice may be shown before any translation has loaded. */
export function NoInternetNotice({ fault = 'No Internet' }: { fault?: string }) {
  return (
    <View
      style={{
        flex: 1,
        alignItems: 'center',
        justifyContent: 'center',
        gap: s(15),
        backgroundColor: PAGE_BACKGROUND_COLOR,
      }}
    >
      <CentredText size="text-2xl" bold>
        {fault}
      </CentredText>
      <CentredText size="text-2xl" bold>
        Reconnecting...
      </CentredText>
      <ActivityIndicator color={ON_PAGE_COLOR} />
    </View>
  )
}
