// Where the split layout's top bar stands, and the room that it takes.
import { s } from './sizes'

const splitTopBarTopGap = (): number => s(10)
export const splitTopBarHeight = (): number => s(35)
export const splitTopBarClearance = (): number => splitTopBarTopGap() + splitTopBarHeight() + s(10)

/** `parentOffset`: how far below the window's edge the bar's parent begins. */
export const splitTopBarTop = (insetTop: number, parentOffset = 0): number =>
  splitTopBarTopGap() + insetTop - parentOffset
