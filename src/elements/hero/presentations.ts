// Properties of heroes that a layout needs before it renders them.
import type { ElementEntry } from '../../base/schemas/descriptor/elements'

/** `topInset`: height to leave free at the top. */
export type HeroPresentation = { intrinsicHeight?: (topInset?: number) => number }

const presentations = new Map<string, HeroPresentation>()

export function registerHeroPresentation(key: string, presentation: HeroPresentation): void {
  presentations.set(key, presentation)
}

/** Finds the presentation by the first registered key that the element has. */
const resolveHeroPresentation = (element: ElementEntry) =>
  [...presentations].find(([key]) => element && key in element)?.[1]

export const resolveHeroIntrinsicHeight = (element: ElementEntry, topInset?: number) =>
  resolveHeroPresentation(element)?.intrinsicHeight?.(topInset)
