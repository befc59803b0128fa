// The texts above a rail's tiles, and how high they are.

import { OVERSCAN } from '../../app/layout/contentInsets'
import { getFontSize } from '../../app/layout/fontSize'
import { s } from '../../app/layout/sizes'
import { appStore } from '../../app/stores/appStore'
import { findByLanguageOrFirst } from '../../app/texts/findByLanguage'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { isMeaningfulTitle } from '../meaningfulTitle'

type Lines = { title?: string; tagline?: string }
type Titles = NonNullable<NonNullable<RailDescriptor['content']>['list']>['title']

export const RAIL_LINE_HEIGHT = 1.25

/** Whether the rail stands on a band of its own colour. */
export const isRailColored = ({ placement }: RailDescriptor): boolean =>
  !['', '#00000000'].includes(placement?.background_color ?? '')

const textOf = (titles: Titles): string =>
  findByLanguageOrFirst(titles, appStore.getState().selectedLanguage)?.title ?? ''

export const getTitle = ({ content }: RailDescriptor): string => textOf(content?.list?.title)
export const getTagline = ({ content }: RailDescriptor): string => textOf(content?.list?.tagline)

/** What a rail and the page of all its items are called. Some have a title that names what the viewer has seen. */
export const nameOfRail = (styling: RailDescriptor, categoryName?: string): string =>
  categoryName || styling.dynamicTitle || getTitle(styling)

/** The name of a category shows whatever the rail's record says. */
export function railHeaderLines(styling: RailDescriptor, { categoryName = '', hasContent = true } = {}): Lines {
  const isShown = hasContent && styling.content?.list?.show_title
  const title = isShown ? nameOfRail(styling, categoryName) : categoryName
  const tagline = isShown ? getTagline(styling) : ''
  return {
    title: isMeaningfulTitle(title) ? title : undefined,
    tagline: isMeaningfulTitle(tagline) ? tagline : undefined,
  }
}

/** From the top of the rail to its tiles. */
export function railHeaderHeight(styling: RailDescriptor, categoryName = ''): number {
  const ground = isRailColored(styling) ? s(12) : 0
  const { title, tagline } = railHeaderLines(styling, { categoryName })
  if (!title && !tagline) return ground
  const line = (isShown: unknown, size: string) => (isShown ? getFontSize(size) * RAIL_LINE_HEIGHT : 0)
  return ground + s(8) + line(title, 'text-xl') + line(tagline, 'text-sm')
}

/** What the highest tiles keep free above themselves, to grow into. */
const ROOM_TO_GROW = 14

/** Tiles that park this far down have their title clear of the edge that some televisions cut off. */
export const leastParkOffset = (styling: RailDescriptor, categoryName = ''): number =>
  s(OVERSCAN.vertical + ROOM_TO_GROW) + railHeaderHeight(styling, categoryName)
