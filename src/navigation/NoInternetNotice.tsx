import { s } from '../app/layout/sizes'
import { PlainText } from '../components/texts/PlainText'
import { ActivityIndicator, View } from '../focus/primitives'
import { ON_PAGE_COLOR, PAGE_BACKGROUND_COLOR } from '../styles/pageColors'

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
