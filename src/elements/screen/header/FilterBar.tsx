// A text field that filters the grid of its page.

import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { getContentInset } from '../../../base/app/layout/contentInsets'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useRoute } from '../../../base/app/routes/page'
import { appStore } from '../../../base/app/stores/appStore'
import { useFilterStore } from '../../../base/app/stores/filterStore'
import { a11yProps } from '../../../base/app/testId'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import type { FilterBarDescriptor } from '../../../base/schemas/descriptor/header'
import { InputWithKeyboard } from '../../../kit/components/typing/InputWithKeyboard'
import { View } from '../../../kit/focus/primitives'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'

const HEIGHT = 39

export function FilterBar({ styling: { general, components } }: { styling: FilterBarDescriptor }) {
  const translate = useTranslation()
  const page = useRoute()?.key ?? ''
  const { queries, setQuery } = useFilterStore()
  const { getInput, getKeyboard } = useGlobalStyles()
  const { left } = useNavigationClearance()

  const inset = getContentInset('content')
  const { login } = appStore.getState().application.authentication ?? {}
  return (
    <View testID="filterbar_main_view_container" style={{ paddingLeft: left, marginBottom: inset }}>
      <View
        testID="filterbar_view_container"
        style={{
          marginHorizontal: inset,
          marginTop: s(Number(general?.margin_top ?? 0)),
          marginBottom: s(Number(general?.margin_bottom ?? 0)),
          backgroundColor: general?.background_color,
        }}
      >
        <View testID="filterbar_input_view_container">
          <InputWithKeyboard
            {...a11yProps(['filterbar', 'search', 'input'], 'filter_content')}
            value={queries[page] ?? ''}
            placeholder={translate('filter_content')}
            icon={faMagnifyingGlass}
            height={HEIGHT}
            styling={getInput(components?.input?._id)}
            keyboard={getKeyboard(login?.components?.keyboard?._id)}
            focusKey="filter-bar"
            onChangeText={text => setQuery(page, text)}
          />
        </View>
      </View>
    </View>
  )
}
