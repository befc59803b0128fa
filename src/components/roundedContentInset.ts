/** How far content stays away from the ends of a box with corners of this radius. They are at most half as high as it. */
export const getRoundedContentInset = (radius: number, boxHeight: number) =>
  Math.max(0, Math.min(radius, boxHeight / 2))
