import { type ReactNode, useEffect, useRef } from 'react'
import { s } from '../../app/layout/sizes'
import { ScrollArrows } from '../../components/scrollArrows/ScrollArrows'
import { FocusGroup } from '../../focus/FocusGroup'
import { type ScrollHandle, ScrollView } from '../../focus/scrolling/ScrollView'

export const CHIP_GAP = 10
/** The focused chip grows into it. */
const ROOM = 5

type Props = {
  testID: string
  /** In design units. */
  height?: number
  /** The focus key of the chip that is in view at first, and where the focus enters. */
  startAt?: string
  children: ReactNode
}

/** Chips in a row that scrolls. */
export function ChipRail({ testID, height = 40, startAt, children }: Props) {
  const rail = useRef<ScrollHandle>(null)
  const first = useRef(startAt)
  // After the layout effects: a dialog's content is put into the page by one of them.
  useEffect(() => {
    const view = rail.current?.element
    const chip = view?.querySelector<HTMLElement>(`[data-focus-key="${first.current}"]`)
    if (view && chip) view.scrollLeft = chip.offsetLeft - (view.clientWidth - chip.offsetWidth) / 2
  }, [])
  const turn = (step: number) => {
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
      style={{ height: s(height), marginHorizontal: -s(ROOM) }}
    >
      <ScrollView
        ref={rail}
        horizontal
        contentContainerStyle={{
          alignItems: 'center',
          gap: s(CHIP_GAP),
          width: 'max-content',
          height: '100%',
          paddingHorizontal: s(ROOM),
        }}
      >
        {children}
      </ScrollView>
      <ScrollArrows
        scrollLeft={() => turn(-1)}
        scrollRight={() => turn(1)}
        extraLeftMargin={ROOM}
        extraRightMargin={ROOM}
      />
    </FocusGroup>
  )
}
