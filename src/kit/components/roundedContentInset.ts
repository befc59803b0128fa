/** The padding that keeps content clear of a box's rounded corners. */
export const getRoundedContentInset = (radius: number, boxHeight: number) =>
  Math.max(0, Math.min(radius, boxHeight / 2))
