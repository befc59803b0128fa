// The seasons of a series as chips.
import { useLayoutEffect, useRef } from 'react'
import { isBrowser, isTablet } from '../../../../base/app/device/platform'
import { displayItemNumber } from '../../../../base/app/items/itemNumbers'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { memo } from '../../../../base/app/layout/layoutMemo'
import { s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import { ButtonFrame } from '../../../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { Text } from '../../../../kit/components/texts/Text'
import { FocusGroup } from '../../../../kit/focus/FocusGroup'
import { type ScrollHandle, ScrollView } from '../../../../kit/focus/scrolling/ScrollView'
import { useGlobalStyles } from '../../../../kit/styles/globalStyles'
import type { Season } from '../../../../services/details/detailsItem'
import { type DetailsStyling, titleColor } from '../rowProps'

type Props = {
  seasons: readonly Season[]
  selectedIndex: number
  onSelect: (index: number) => void
  styling: DetailsStyling
  focusKey?: string
}

export const getChipHeight = () => s(isTablet() ? 30 : isBrowser() ? 28 : 35)

export const SeasonPicker = memo(function SeasonPicker(props: Props) {
  const { seasons, selectedIndex, onSelect, styling, focusKey = 'season-picker' } = props
  const { box } = buttonLook(styling, 'button_3rd')
  // The selected chip has the menu's colours for a selected entry.
  const { background_color, text_color } = useGlobalStyles().getSelected('Menus')
  const chosen = { backgroundColor: background_color, color: text_color }
  const others = { backgroundColor: box.backgroundColor, color: titleColor(styling) }

  // Scrolls the selected season of a long series into view.
  const row = useRef<ScrollHandle>(null)
  useLayoutEffect(() => {
    const view = row.current?.element
    const chip = view?.querySelector<HTMLElement>('[aria-pressed="true"]')
    if (view && chip && chip.offsetLeft + chip.offsetWidth > view.clientWidth) view.scrollLeft = chip.offsetLeft - s(48)
  }, [])

  return (
    <FocusGroup
      focusKey={focusKey}
      destinations={[`${focusKey}-${selectedIndex}`]}
      nextFocusLeft="side-menu"
      trapFocusRight
    >
      <ScrollView ref={row} horizontal contentContainerStyle={{ gap: s(3), width: 'max-content' }}>
        {seasons.map((season, index) => {
          const label = `${getTranslation('season')} ${displayItemNumber(season.number, index)}`
          const isChosen = index === selectedIndex
          const look = isChosen ? chosen : others
          return (
            <ButtonFrame
              key={season._id || index}
              accessibilityLabel={label}
              aria-pressed={isChosen}
              focusOptions={{ focusKey: `${focusKey}-${index}` }}
              style={{
                ...box,
                height: getChipHeight(),
                paddingHorizontal: s(12),
                backgroundColor: look.backgroundColor,
              }}
              onPress={() => onSelect(index)}
            >
              <Text numberOfLines={1} style={{ color: look.color, fontSize: getFontSize('text-xs') }}>
                {label}
              </Text>
            </ButtonFrame>
          )
        })}
      </ScrollView>
    </FocusGroup>
  )
})
