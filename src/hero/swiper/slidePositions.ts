// The arithmetic of slides that stand in a ring.

/** Positions count on without end in both directions, so that the slides never run back to the first one. */
export const slideIndexAt = (position: number, count: number) => ((position % count) + count) % count

/** Of a slide's width. */
const TURNING_SHARE = 0.35
/** In pixels a millisecond. */
const FLICK_SPEED = 0.3

/** By how many slides a drag turns the ring: a flick decides by its direction, a slow drag by its length. */
export function dragSteps(distance: number, speed: number, elementWidth: number): number {
  const isFlick = Math.abs(speed) >= FLICK_SPEED
  const turns = isFlick ? speed * distance > 0 : Math.abs(distance) >= TURNING_SHARE * elementWidth
  return turns ? -Math.sign(distance) : 0
}

/** From 0 to 1: how near the ring is to a slide, when it stands at `place`, which may lie between two. */
export function slideProximity(slide: number, place: number, count: number): number {
  const distance = slideIndexAt(place - slide, count)
  return Math.max(0, 1 - Math.min(distance, count - distance))
}

/** The places that are drawn, counted from the current slide: its neighbours, and those that a glide still passes. */
export function renderedSlideOffsets(lag: number): number[] {
  const [first, last] = [Math.min(-1, -lag), Math.max(1, -lag)]
  return Array.from({ length: last - first + 1 }, (_, at) => first + at)
}
