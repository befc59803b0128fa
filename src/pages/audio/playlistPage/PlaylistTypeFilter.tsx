import { getTranslation } from '../../../base/app/texts/texts'
import { Dropdown } from '../../../kit/components/dropdown/Dropdown'
import type { FocusOptions } from '../../../kit/focus/FocusPressable'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import type { DetailsStyling } from '../../details/rows/rowProps'
import { typeName } from './playlistRows'
import { ALL_FILTER } from './usePlaylistDetails'

type Props = {
  styling: DetailsStyling
  options: readonly string[]
  value: string
  onChange: (type: string) => void
  width: number
  menuWidth?: number
  toggleHeight?: number
  focusOptions?: FocusOptions
}

const labelOf = (option: string) => (option === ALL_FILTER ? getTranslation('all') : typeName(option))

/** Lets the viewer limit the rows to one content type. */
export function PlaylistTypeFilter({ styling, options, value, onChange, ...toggle }: Props) {
  const { getDropdown } = useGlobalStyles()
  if (options.length <= 1) return null
  return (
    <Dropdown
      {...toggle}
      type="Screens"
      dataIn={options.map(option => ({ name: labelOf(option), value: option }))}
      value={labelOf(value)}
      setSelection={onChange}
      buttonKey="button_2nd"
      styling={getDropdown(styling.components?.dropdown?._id)}
    />
  )
}
