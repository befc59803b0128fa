// Properties of heroes that a layout needs before it renders them.
import type { HeroEntry } from '../../base/schemas/descriptor/elements'

/** `topInset`: height to leave free at the top. */
export type HeroPresentation = { intrinsicHeight?: (topInset?: number) => number }

const presentations = new Map<string, HeroPresentation>()

export function registerHeroPresentation(key: string, presentation: HeroPresentation): void {
  presentations.set(key, presentation)
}

/** Finds the presentation by the first registered key that the element has. */
const resolveHeroPresentation = (element: HeroEntry) =>
  [...presentations].find(([key]) => element && key in element)?.[1]

export const resolveHeroIntrinsicHeight = (element: HeroEntry, topInset?: number) =>
  resolveHeroPresentation(element)?.intrinsicHeight?.(topInset)
