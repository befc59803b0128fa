// The search field above a list of units on televisions.
import { useEffect, useEffectEvent, useState } from 'react'
import { s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import { SearchDisplayBar } from '../../../../elements/rails/grids/SearchBar'
import { setFocus } from '../../../../kit/focus/focus'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { SearchKeyboardPanel } from './SearchKeyboardPanel'

export const SEARCH_BAR_FOCUS_KEY = 'search-bar'

type Props = {
  value: string
  styling: DetailsStyling
  onChangeText: (text: string) => void
  onOpenChange?: (isOpen: boolean) => void
}

export function SearchBarTV({ value, styling, onChangeText, onOpenChange }: Props) {
  const [isOpen, setOpen] = useState(false)
  const notify = useEffectEvent(() => onOpenChange?.(isOpen))
  // biome-ignore lint/correctness/useExhaustiveDependencies: notifies of each change
  useEffect(() => notify(), [isOpen])
  return (
    <>
      <SearchDisplayBar
        styling={styling as Parameters<typeof SearchDisplayBar>[0]['styling']}
        value={value}
        placeholder={getTranslation('search')}
        nextFocusLeft={['description-row', 'side-menu']}
        style={{ flex: 1, height: s(40) }}
        onPress={() => setOpen(!isOpen)}
      />
      <SearchKeyboardPanel
        open={isOpen}
        value={value}
        styling={styling}
        onChangeText={onChangeText}
        onClose={() => {
          setOpen(false)
          setFocus(SEARCH_BAR_FOCUS_KEY)
        }}
      />
    </>
  )
}
