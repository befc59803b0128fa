// Props and text styles of the rows with facts about a title.
import { getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { isPortraitLayout } from '../../../base/app/layout/sizes'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import type { EpgProgram } from '../../../base/schemas/epg'
import type { SubItem } from '../../../base/schemas/subItem'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'

/** The fields of a descriptor's element that these rows use. */
export type RowStyling = {
  type?: string
  texts?: { title_color?: string; title_bold?: unknown; subtext_color?: string }
  placement?: { show_logo_portrait?: unknown; show_logo_landscape?: unknown }
  override?: Pick<NonNullable<RailDescriptor['override']>, 'tags' | 'progress'>
}

export type ItemRowProps = {
  item: ContentItem | SubItem
  /** The programme that the row is about, if the item is a channel. */
  program?: EpgProgram
  styling?: RowStyling
}

/** `type` replaces the item's content type if there is no item. */
export type ProgramRowProps = Partial<ItemRowProps> & { type?: string }

export const getHeroType = (styling: Pick<RowStyling, 'type'> | undefined) =>
  styling?.type === 'Sleek' || styling?.type === 'Slider' ? styling.type : 'Single'

export const isCentredInfoHero = (styling: RowStyling | undefined) =>
  isPortraitLayout() && getHeroType(styling) !== 'Slider'

export const isLiveStream = (type = '') => hasContentAdapter(type) && getContentAdapter(type).uiConfig.isLiveStream

/** An empty colour means the page's text colour; with a missing one, the text inherits its colour. */
export function titleColor(styling: RowStyling | undefined): string | undefined {
  const color = styling?.texts?.title_color
  return color === '' ? ON_PAGE_COLOR : color
}

export const subtextColor = (styling: RowStyling | undefined) => styling?.texts?.subtext_color || ON_PAGE_COLOR

export const titleStyle = (styling: RowStyling | undefined) =>
  ({ color: titleColor(styling), fontWeight: styling?.texts?.title_bold ? 'bold' : 'normal' }) as const
