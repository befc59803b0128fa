// The search field on phones, on tablets and in browsers.
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { isBrowser } from '../../../base/app/device/platform'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { searchStore, useSearchStore } from '../../../base/app/stores/searchStore'
import { a11yProps } from '../../../base/app/testId'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import type { HeaderDescriptor } from '../../../base/schemas/descriptor/header'
import { Input } from '../../../kit/components/typing/Input'
import { View } from '../../../kit/focus/primitives'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { getRailIndent } from '../../rails/frame/RailFrame'

export function SearchField({ styling }: { styling: HeaderDescriptor['searchbars'] }) {
  const translate = useTranslation()
  const query = useSearchStore(state => state.query)
  const { left } = useNavigationClearance()
  const indent = getRailIndent(ScreenNames.Search)
  const isOnSearchPage = useCurrentScreenName() === ScreenNames.Search
  // Whether the field may get the cursor at once. An on-screen keyboard must not open before the viewer touches the
  // field.
  const hasKeyboard = useDeviceStore(({ deviceOs }) => isBrowser() && deviceOs !== 'Android' && deviceOs !== 'iOS')
  return (
    <View style={{ marginLeft: indent, marginRight: indent - left, marginVertical: s(8) }}>
      <Input
        {...a11yProps(['searchbar', 'search', 'input'], 'search')}
        value={query}
        placeholder={translate('find_movies_series_shows_and_more')}
        icon={faMagnifyingGlass}
        styling={useGlobalStyles().getInput(styling?.components?.input?._id)}
        focusOptions={{ focusKey: 'search-bar', hasPreferredFocus: isOnSearchPage }}
        autoFocus={isOnSearchPage && hasKeyboard}
        showClearButton
        onChangeText={searchStore.getState().setQuery}
      />
    </View>
  )
}
