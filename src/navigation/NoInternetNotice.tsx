import { s } from '../app/layout/sizes'
import { PlainText } from '../components/texts/PlainText'
import { ActivityIndicator, View } from '../focus/primitives'
import { BLACK_PAGE_COLOR, ON_PAGE_COLOR } from '../styles/pageColors'

/** The texts aren't translated, because the notice may be shown before any translation has loaded. */
export function NoInternetNotice({ fault = 'No Internet' }: { fault?: string }) {
  return (
    <View
      style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: s(15), backgroundColor: BLACK_PAGE_COLOR }}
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
