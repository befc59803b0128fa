import type { ContentItem, ContentItemOf } from '../../base/schemas/contentItem'
import type { EpgProgram } from '../../base/schemas/epg'

/** The item of a details page. For a programme or a recording, it is the channel with that `program`. */
export type DetailsItem = ContentItem & { program?: EpgProgram }

export type Season = NonNullable<ContentItemOf<'Series'>['seasons']>[number]
export type Episode = NonNullable<Season['episodes']>[number]
