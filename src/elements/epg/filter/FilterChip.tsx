/*
 * Renders a toggle for one filter option, built on the shared button frame. The caller owns the
 * selected state and passes it in, so a press only reports through `onPress`. Colours come from
 * two sources, the button styling when idle and the menu styling when selected, and an effect
 * adjusts the scroll position after the selection changes.
 */
import { faCheck } from '@fortawesome/free-solid-svg-icons/faCheck'
import { useEffect, useRef } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { ButtonFrame, type ButtonFrameProps } from '../../../kit/components/buttons/ButtonFrame'
import { type ButtonStyling, buttonLook } from '../../../kit/components/buttons/buttonLook'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import './FilterChip.css'

type Props = Pick<ButtonFrameProps, 'onPress' | 'testID' | 'style' | 'focusOptions' | 'hasPreferredFocus'> & {
  label: string
  selected: boolean
  /** Unselected chips have the look of this styling's secondary button. */
  styling: ButtonStyling
}

/**
 * With `nearest` on both axes, the browser scrolls by the least distance needed, and not at all if
 * the chip is already fully visible.
 */
const NEAREST = { block: 'nearest', inline: 'nearest' } as const

/** A selected chip has the colours of a selected menu entry, and a check mark. */
export function FilterChip({ label, selected, styling, style, ...button }: Props) {
  const idle = buttonLook(styling, 'button_2nd')
  const chosen = useGlobalStyles().getSelected('Menus')
  // Falls back to the idle text colour if the menu styling has none for selected entries. The
  // check mark uses the same colour.
  const color = (selected && chosen.text_color) || idle.color
  const chip = useRef<HTMLDivElement>(null)
  // Keeps a focused chip in view when the check mark widens it.
  useEffect(() => {
    // Effects run after the DOM is updated, so the chip already has its new width here. Chips
    // without the focus must not scroll the view.
    if (selected && chip.current?.matches('[data-focused]')) chip.current.scrollIntoView(NEAREST)
  }, [selected])
  return (
    <ButtonFrame
      {...button}
      ref={chip}
      accessibilityLabel={label}
      aria-pressed={selected}
      className="filter-chip"
      style={[
        idle.box,
        selected && { backgroundColor: chosen.background_color },
        {
          flexDirection: 'row',
          gap: s(6),
          height: s(isPhone() ? 36 : 34),
          paddingHorizontal: s(14),
          borderRadius: s(4),
        },
        style,
      ]}
    >
      {selected && <Icon icon={faCheck} color={color} size={getFontSize('text-sm')} />}
      <Text numberOfLines={1} style={[idle.label, { color, fontSize: getFontSize('text-base') }]}>
        {label}
      </Text>
    </ButtonFrame>
  )
}
