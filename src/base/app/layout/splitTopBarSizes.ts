import { s } from './sizes'

const splitTopBarTopGap = (): number => s(10)
export const splitTopBarHeight = (): number => s(35)
export const splitTopBarClearance = (): number => splitTopBarTopGap() + splitTopBarHeight() + s(10)

/** `parentOffset`: the distance between the window's top edge and the bar's parent. */
export const splitTopBarTop = (insetTop: number, parentOffset = 0): number =>
  splitTopBarTopGap() + insetTop - parentOffset
