// A text field that filters the grids of its page, which read the text from the filter store.

import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { getContentInset } from '../../app/layout/contentInsets'
import { useNavigationClearance } from '../../app/layout/navigationClearance'
import { s } from '../../app/layout/sizes'
import { useRoute } from '../../app/routes/page'
import { appStore } from '../../app/stores/appStore'
import { useFilterStore } from '../../app/stores/filterStore'
import { a11yProps } from '../../app/testId'
import { useTranslation } from '../../app/texts/useTranslation'
import { InputWithKeyboard } from '../../components/typing/InputWithKeyboard'
import { View } from '../../focus/primitives'
import type { FilterBarDescriptor } from '../../schemas/descriptor/header'
import { useGlobalStyles } from '../../styles/globalStyles'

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
