// What the rows of a details page are drawn from.
import { isTV } from '../../app/device/platform'
import { CONTENT_TYPE_CONFIG, VOD_TYPES } from '../../app/items/contentTypes'
import { OVERSCAN } from '../../app/layout/contentInsets'
import { s } from '../../app/layout/sizes'
import { ScreenNames as S } from '../../app/routes/screenNames'
import type { ContentTypeName } from '../../schemas/contentItem'
import type { DetailsDescriptor } from '../../schemas/descriptor/details'
import { ON_PAGE_COLOR } from '../../styles/pageColors'
import type { DetailsItem } from '../service/detailsItem'

export type DetailsStyling = DetailsDescriptor

/** For an element that the operator has left empty. */
export const NO_STYLING: DetailsStyling = {}

/** How long the name and the facts of a title take to appear. */
export const HEAD_FADE_MS = 2000

export type DetailsSubject = {
  item: DetailsItem
  /** The name of the details screen. */
  type: string
  /** Of a series: the season that the page shows, counted in its full list. */
  seasonIndex?: number
}

export type DetailsRowProps = DetailsSubject & { styling: DetailsStyling }

/** The item of these pages is a channel, and what they show is its `program`. */
export const isProgramPage = (type: string) => type === S.Program || type === S.Recording

/** What a page is headed by. That of a channel which is sold may have no programme. */
export function headingOf({ item, type }: DetailsSubject): [logo?: string, name?: string] {
  if (!isProgramPage(type)) return [item.images?.logo, item.name]
  return item.program ? [item.program.l, item.program.n] : [undefined, item.name]
}

/** The pages of films, series and their like, each with its type. */
export const VIDEO_PAGES: ReadonlyMap<string, ContentTypeName> = new Map(
  VOD_TYPES.map(type => [CONTENT_TYPE_CONFIG[type].detailsRoute, type]),
)

/** Each with the text that names its type. */
const MEDIA_PAGES: ReadonlyMap<string, string | undefined> = new Map([
  ...Array.from(VIDEO_PAGES, ([page, type]) => [page, CONTENT_TYPE_CONFIG[type].singular] as const),
  [S.Podcast_Episode, 'podcast'],
  // It has a page only when it was shared.
  [S.Game, undefined],
])

/** These show an item of the catalogue, with pictures and texts of its own. */
export const isMediaPage = (type: string) => MEDIA_PAGES.has(type)
export const typeLabelKeyOf = (type: string) => MEDIA_PAGES.get(type)

export const titleColor = (styling: DetailsStyling) => styling.texts?.title_color || ON_PAGE_COLOR

/** What stays free at an edge: on a television, at least what the set may cut off. */
export const edgeMargin = (edge: keyof typeof OVERSCAN, margin = 0) => Math.max(margin, isTV() ? s(OVERSCAN[edge]) : 0)
