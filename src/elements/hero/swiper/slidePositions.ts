// Calculations for slides in a ring.

/** The index of the slide at a position, which may be negative or larger than `count`. */
export const slideIndexAt = (position: number, count: number) => ((position % count) + count) % count

/** The share of `elementWidth` that a slow drag needs to change the slide. */
const DRAG_THRESHOLD = 0.35
/** In pixels per millisecond. */
const FLICK_SPEED = 0.3

/** The number of slides by which a drag moves the ring. */
export function dragSteps(distance: number, speed: number, elementWidth: number): number {
  const isFlick = Math.abs(speed) >= FLICK_SPEED
  const turns = isFlick ? speed * distance > 0 : Math.abs(distance) >= DRAG_THRESHOLD * elementWidth
  return turns ? -Math.sign(distance) : 0
}

/** How near a slide is to `position`, from 0 to 1. */
export function slideProximity(slide: number, position: number, count: number): number {
  const distance = slideIndexAt(position - slide, count)
  return Math.max(0, 1 - Math.min(distance, count - distance))
}

/** The offsets of the slides to render: the current one (0), its neighbours, and those that the animation passes. */
export function renderedSlideOffsets(lag: number): number[] {
  const [first, last] = [Math.min(-1, -lag), Math.max(1, -lag)]
  return Array.from({ length: last - first + 1 }, (_, at) => first + at)
}
