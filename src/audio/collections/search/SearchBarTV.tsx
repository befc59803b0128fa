// The search field of televisions. A press opens a keyboard beside the list.
import { useEffect, useEffectEvent, useState } from 'react'
import { s } from '../../../app/layout/sizes'
import { getTranslation } from '../../../app/texts/texts'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { setFocus } from '../../../focus/focus'
import { SearchDisplayBar } from '../../../rails/grids/SearchBar'
import { SearchKeyboardPanel } from './SearchKeyboardPanel'

/**
 * Names the field for the focus system; closing the keyboard panel sends the focus to this key.
 */
export const SEARCH_BAR_FOCUS_KEY = 'search-bar'

type Props = {
  value: string
  styling: DetailsStyling
  onChangeText: (text: string) => void
  /**
   * Also called once after mounting, with false, since the effect behind it runs then too.
   */
  onOpenChange?: (isOpen: boolean) => void
}

export function SearchBarTV({ value, styling, onChangeText, onOpenChange }: Props) {
  const [isOpen, setOpen] = useState(false)
  // As an effect event it reads the newest `onOpenChange`, so a parent that passes a new function
  // on each render isn't notified again for it.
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
          // Only this way of closing moves the focus. A second press on the field closes the panel
          // too, but calls no `setFocus`.
          setOpen(false)
          setFocus(SEARCH_BAR_FOCUS_KEY)
        }}
      />
    </>
  )
}
