import { type ReactNode, useEffect, useRef } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { ScrollArrows } from '../../../kit/components/scrollArrows/ScrollArrows'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { type ScrollHandle, ScrollView } from '../../../kit/focus/scrolling/ScrollView'

export const CHIP_GAP = 10
/** Space beside the chips for the focused one, which may be scaled up. */
const FOCUS_PADDING = 5

type Props = {
  testID: string
  /** In design units. */
  height?: number
  /** Focus key of the chip that is in view when the rail mounts, and gets the focus when the viewer enters the rail. */
  startAt?: string
  children: ReactNode
}

export function ChipRail({ testID, height = 40, startAt, children }: Props) {
  const rail = useRef<ScrollHandle>(null)
  const initialChipKey = useRef(startAt)
  // Not a layout effect, because the content of a dialog isn't in the document yet then.
  useEffect(() => {
    const view = rail.current?.element
    const chip = view?.querySelector<HTMLElement>(`[data-focus-key="${initialChipKey.current}"]`)
    if (view && chip) view.scrollLeft = chip.offsetLeft - (view.clientWidth - chip.offsetWidth) / 2
  }, [])
  const scrollByPage = (step: number) => {
    const { scrollLeft = 0, clientWidth = 0 } = rail.current?.element ?? {}
    rail.current?.scrollToOffset({ offset: scrollLeft + step * clientWidth * 0.8, animated: true })
  }
  return (
    <FocusGroup
      className="rail-hover-wrapper"
      testID={testID}
      destinations={startAt ? [startAt] : undefined}
      trapFocusLeft
      trapFocusRight
      style={{ height: s(height), marginHorizontal: -s(FOCUS_PADDING) }}
    >
      <ScrollView
        ref={rail}
        horizontal
        contentContainerStyle={{
          alignItems: 'center',
          gap: s(CHIP_GAP),
          width: 'max-content',
          height: '100%',
          paddingHorizontal: s(FOCUS_PADDING),
        }}
      >
        {children}
      </ScrollView>
      <ScrollArrows
        scrollLeft={() => scrollByPage(-1)}
        scrollRight={() => scrollByPage(1)}
        extraLeftMargin={FOCUS_PADDING}
        extraRightMargin={FOCUS_PADDING}
      />
    </FocusGroup>
  )
}
