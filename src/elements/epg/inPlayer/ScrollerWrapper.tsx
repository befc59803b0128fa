import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown'
import { faChevronLeft } from '@fortawesome/free-solid-svg-icons/faChevronLeft'
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight'
import { faChevronUp } from '@fortawesome/free-solid-svg-icons/faChevronUp'
import { isWebBased } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import { Icon } from '../../../kit/components/icons/Icon'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import type { Direction } from '../../../kit/focus/nodes'
import { View } from '../../../kit/focus/primitives'

/** In design units. */
export const SCROLL_ARROW_THICKNESS = 12

const GLYPHS = { up: faChevronUp, down: faChevronDown, left: faChevronLeft, right: faChevronRight }

type Props = { direction: Direction; onPress: () => void; onLongPress: () => void }

const LABEL_KEYS = { up: 'previous_channel', down: 'next_channel', left: 'previous', right: 'next' }

/** An arrow at one end of the strip's channels or programmes. */
export function ScrollerWrapper({ direction, ...pressHandlers }: Props) {
  const isVertical = direction === 'up' || direction === 'down'
  const style = {
    alignItems: 'center',
    justifyContent: 'center',
    [isVertical ? 'height' : 'width']: s(SCROLL_ARROW_THICKNESS),
  } as const
  const arrow = <Icon icon={GLYPHS[direction]} color="#ffffff" size={getFontSize('text-sm')} />
  if (!isWebBased()) return <View style={style}>{arrow}</View>
  const labelProps = a11yProps(
    ['player', 'epg', 'scroll', isVertical ? 'vertical' : 'horizontal', 'button'],
    LABEL_KEYS[direction],
  )
  return (
    <FocusPressable {...labelProps} {...pressHandlers} focusable={false} style={style}>
      {arrow}
    </FocusPressable>
  )
}
