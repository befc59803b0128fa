// The guide's search field, with the on-screen keyboard of a television.
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { useState } from 'react'
import { useAppStore } from '../../app/stores/appStore'
import { a11yProps } from '../../app/testId'
import { getTranslation } from '../../app/texts/texts'
import { Input } from '../../components/typing/Input'
import { Keyboard } from '../../components/typing/Keyboard'
import { useGlobalStyles } from '../../styles/globalStyles'

const SEARCH_KEY = 'tv-guide-search-input'

type Props = { value: string; onChange: (text: string) => void; inputId?: string; width: number }

export function GuideSearch({ value, onChange, inputId, width }: Props) {
  const [hasKeyboard, setKeyboard] = useState(false)
  const { getInput, getKeyboard } = useGlobalStyles()
  const authentication = useAppStore(state => state.application.authentication)
  return (
    <>
      <Input
        testID={a11yProps(['tvguide', 'search', 'input']).testID}
        styling={getInput(inputId ?? authentication?.login?.components?.input?._id)}
        style={{ width, marginLeft: 'auto', flexShrink: 1 }}
        icon={faMagnifyingGlass}
        placeholder={getTranslation('search')}
        value={value}
        onChangeText={onChange}
        focusOptions={{ focusKey: SEARCH_KEY }}
        showKeyboard={() => setKeyboard(true)}
        onFocus={() => setKeyboard(false)}
      />
      {hasKeyboard && (
        <Keyboard
          styling={getKeyboard(authentication?.connect?.components?.keyboard?._id)}
          value={value}
          onChangeText={onChange}
          onCloseKeyboard={() => setKeyboard(false)}
          focusOptions={{ nextFocusUp: SEARCH_KEY }}
        />
      )}
    </>
  )
}
