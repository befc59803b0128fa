// The search field and the sort menu above the rows of a list.
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass'
import { isPhone, isTV } from '../../../../base/app/device/platform'
import type { AudioDetailConfig } from '../../../../base/app/items/adapterTypes'
import { s } from '../../../../base/app/layout/sizes'
import { a11yProps } from '../../../../base/app/testId'
import { getTranslation } from '../../../../base/app/texts/texts'
import { Dropdown } from '../../../../kit/components/dropdown/Dropdown'
import { Input } from '../../../../kit/components/typing/Input'
import { View } from '../../../../kit/focus/primitives'
import { getGlobalStyles } from '../../../../kit/styles/globalStyles'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { type AudioSortMode, sortModeLabelKey } from '../list/audioList'
import { SEARCH_BAR_FOCUS_KEY, SearchBarTV } from './SearchBarTV'

type Props = {
  query: string
  sort: AudioSortMode | undefined
  config: Pick<AudioDetailConfig, 'sortModes'>
  styling: DetailsStyling
  onChangeQuery: (query: string) => void
  onChangeSort: (mode: AudioSortMode) => void
  /** On televisions, receives whether the on-screen keyboard is open. */
  onSearchOpenChange?: (isOpen: boolean) => void
}

export function AudioListHeader(props: Props) {
  const { query, config, styling, onChangeQuery } = props
  const field = a11yProps(['audio_list_header', 'search', 'input'], 'search_episodes')
  return (
    <View testID="audio_list_header_view_container" style={{ flexDirection: 'row', gap: s(10) }}>
      {isTV() ? (
        <SearchBarTV
          value={query}
          styling={styling}
          onChangeText={onChangeQuery}
          onOpenChange={props.onSearchOpenChange}
        />
      ) : (
        <Input
          {...field}
          icon={faMagnifyingGlass}
          placeholder={getTranslation('search')}
          value={query}
          styling={getGlobalStyles().getInput(styling.components?.input?._id)}
          focusOptions={{ focusKey: SEARCH_BAR_FOCUS_KEY }}
          onChangeText={onChangeQuery}
          style={{ flex: 1 }}
        />
      )}
      {config.sortModes.length > 1 && <SortDropdown {...props} />}
    </View>
  )
}

const labelOf = (mode: AudioSortMode | undefined) => {
  const key = sortModeLabelKey(mode)
  return key ? getTranslation(key) : ''
}

function SortDropdown({ sort, config, styling, onChangeSort }: Props) {
  const [width, menuWidth] = isPhone() ? [165, 200] : [140, 180]
  return (
    <Dropdown
      type="Screens"
      dataIn={config.sortModes.map(mode => ({ name: labelOf(mode) }))}
      value={labelOf(sort)}
      setSelection={(_label, index) => onChangeSort(config.sortModes[index] as AudioSortMode)}
      styling={getGlobalStyles().getDropdown(styling.components?.dropdown?._id)}
      width={s(width)}
      menuWidth={s(menuWidth)}
      toggleHeight={isPhone() ? s(45) : undefined}
      arrowMarginLeft={s(5)}
    />
  )
}
