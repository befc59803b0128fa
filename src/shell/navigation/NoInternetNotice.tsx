import { s } from '../../base/app/layout/sizes'
import { PlainText } from '../../kit/components/texts/PlainText'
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
      <PlainText size="text-2xl" bold>
        {fault}
      </PlainText>
      <PlainText size="text-2xl" bold>
        Reconnecting...
      </PlainText>
      <ActivityIndicator color={ON_PAGE_COLOR} />
    </View>
  )
}
