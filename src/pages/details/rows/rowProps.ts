// Props, constants and rules that the rows of details pages share.
import { isTV } from '../../../base/app/device/platform'
import { CONTENT_TYPE_CONFIG, VOD_TYPES } from '../../../base/app/items/contentTypes'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import { ScreenNames as S } from '../../../base/app/routes/screenNames'
import type { ContentTypeName } from '../../../base/schemas/contentItem'
import type { DetailsDescriptor } from '../../../base/schemas/descriptor/details'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import type { DetailsItem } from '../../../services/details/detailsItem'

export type DetailsStyling = DetailsDescriptor

/** The styling of an element that the operator hasn't styled. */
export const NO_STYLING: DetailsStyling = {}

/** How long the name and the facts of a title take to appear. */
export const HEAD_FADE_MS = 2000

export type DetailsSubject = {
  item: DetailsItem
  /** The name of the item's details page, such as "Movie". */
  type: string
  /** The season that a series' page shows, as an index in `item.seasons`. */
  seasonIndex?: number
}

export type DetailsRowProps = DetailsSubject & { styling: DetailsStyling }

/** Whether the page shows a programme or a recording. Its item then has the channel's `_id`. */
export const isProgramPage = (type: string) => type === S.Program || type === S.Recording

/** Logo and name at the top of a page. */
export function headingOf({ item, type }: DetailsSubject): [logo?: string, name?: string] {
  if (!isProgramPage(type)) return [item.images?.logo, item.name]
  return item.program ? [item.program.l, item.program.n] : [undefined, item.name]
}

/** The pages of films, series, shorts and courses, each with its content type. */
export const VIDEO_PAGES: ReadonlyMap<string, ContentTypeName> = new Map(
  VOD_TYPES.map(type => [CONTENT_TYPE_CONFIG[type].detailsRoute, type]),
)

/** `VIDEO_PAGES`, podcast episodes and games, with the text key of their type's name if the facts include it. */
const MEDIA_PAGES: ReadonlyMap<string, string | undefined> = new Map([
  ...Array.from(VIDEO_PAGES, ([page, type]) => [page, CONTENT_TYPE_CONFIG[type].singular] as const),
  [S.Podcast_Episode, 'podcast'],
  // Games have a details page for shared links.
  [S.Game, undefined],
])

/** Whether the page shows a film, a series, a short, a course, a podcast episode or a game. */
export const isMediaPage = (type: string) => MEDIA_PAGES.has(type)
export const typeLabelKeyOf = (type: string) => MEDIA_PAGES.get(type)

export const titleColor = (styling: DetailsStyling) => styling.texts?.title_color || ON_PAGE_COLOR

/** The margin at a screen edge, on televisions at least the overscan area. */
export const edgeMargin = (edge: keyof typeof OVERSCAN, margin = 0) => Math.max(margin, isTV() ? s(OVERSCAN[edge]) : 0)
