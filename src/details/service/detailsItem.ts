import type { ContentItem, ContentItemOf } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'

/** What a details page shows. The page of a programme or a recording shows the channel, with that `program`. */
export type DetailsItem = ContentItem & { program?: EpgProgram }

export type Season = NonNullable<ContentItemOf<'Series'>['seasons']>[number]
export type Episode = NonNullable<Season['episodes']>[number]
