import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { useAppStore } from '../../../base/app/stores/appStore'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { InputWithKeyboard } from '../../../kit/components/typing/InputWithKeyboard'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'

type Props = { value: string; onChange: (text: string) => void; inputId?: string; width: number }

export function GuideSearch({ value, onChange, inputId, width }: Props) {
  const { getInput, getKeyboard } = useGlobalStyles()
  const authentication = useAppStore(state => state.application.authentication)
  return (
    <InputWithKeyboard
      testID={a11yProps(['tvguide', 'search', 'input']).testID}
      styling={getInput(inputId ?? authentication?.login?.components?.input?._id)}
      keyboard={getKeyboard(authentication?.connect?.components?.keyboard?._id)}
      style={{ width, marginLeft: 'auto', flexShrink: 1 }}
      icon={faMagnifyingGlass}
      placeholder={getTranslation('search')}
      value={value}
      onChangeText={onChange}
      focusKey="tv-guide-search-input"
    />
  )
}
