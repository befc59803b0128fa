// The texts above a rail's tiles, and their height.

import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { appStore } from '../../../base/app/stores/appStore'
import { findByLanguageOrFirst } from '../../../base/app/texts/findByLanguage'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { isMeaningfulTitle } from '../meaningfulTitle'

type Lines = { title?: string; tagline?: string }
type Titles = NonNullable<NonNullable<RailDescriptor['content']>['list']>['title']

export const RAIL_LINE_HEIGHT = 1.25

/** Whether the rail has its own background colour. */
export const isRailColored = ({ placement }: RailDescriptor): boolean =>
  !['', '#00000000'].includes(placement?.background_color ?? '')

const textOf = (titles: Titles): string =>
  findByLanguageOrFirst(titles, appStore.getState().selectedLanguage)?.title ?? ''

export const getTitle = ({ content }: RailDescriptor): string => textOf(content?.list?.title)
export const getTagline = ({ content }: RailDescriptor): string => textOf(content?.list?.tagline)

/** The name of a rail and of its overview page. */
export const nameOfRail = (styling: RailDescriptor, categoryName?: string): string =>
  categoryName || styling.dynamicTitle || getTitle(styling)

/** The name of a category is shown even if the descriptor hides the rail's title. */
export function railHeaderLines(styling: RailDescriptor, { categoryName = '', hasContent = true } = {}): Lines {
  const isShown = hasContent && styling.content?.list?.show_title
  const title = isShown ? nameOfRail(styling, categoryName) : categoryName
  const tagline = isShown ? getTagline(styling) : ''
  return {
    title: isMeaningfulTitle(title) ? title : undefined,
    tagline: isMeaningfulTitle(tagline) ? tagline : undefined,
  }
}

/** Height of the texts above the tiles, with their margins. */
export function railHeaderHeight(styling: RailDescriptor, categoryName = ''): number {
  const topMargin = isRailColored(styling) ? s(12) : 0
  const { title, tagline } = railHeaderLines(styling, { categoryName })
  if (!title && !tagline) return topMargin
  const lineHeight = (isShown: unknown, size: string) => (isShown ? getFontSize(size) * RAIL_LINE_HEIGHT : 0)
  return topMargin + s(8) + lineHeight(title, 'text-xl') + lineHeight(tagline, 'text-sm')
}

/** Space for the growth of the focused tile, in design units. */
const ROOM_TO_GROW = 14

/** Minimum distance of focused tiles from the top of the window. */
export const minFocusedRailOffset = (styling: RailDescriptor, categoryName = ''): number =>
  s(OVERSCAN.vertical + ROOM_TO_GROW) + railHeaderHeight(styling, categoryName)
