// What a layout can know of a hero before it is drawn. The start registers it, beside the hero's component.
import type { ElementEntry } from '../schemas/descriptor/elements'

/** `topInset`: what the menus cover at the top. */
export type HeroPresentation = { intrinsicHeight?: (topInset?: number) => number }

const presentations = new Map<string, HeroPresentation>()

export function registerHeroPresentation(key: string, presentation: HeroPresentation): void {
  presentations.set(key, presentation)
}

/** That of the first registered key which the entry holds. */
const resolveHeroPresentation = (element: ElementEntry) =>
  [...presentations].find(([key]) => element && key in element)?.[1]

export const resolveHeroIntrinsicHeight = (element: ElementEntry, topInset?: number) =>
  resolveHeroPresentation(element)?.intrinsicHeight?.(topInset)
