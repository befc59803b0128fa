// What the storage knows of a title beyond the catalogue.
import type { DetailsFetchResult } from '../../app/items/adapterTypes'
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { fetchProgramDetails } from '../../content/guide/programDetails'
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'

// An id may come from a link, and becomes the name of a file.
const isFileName = (id: string) => !/[/\\]|\.\./.test(id)

/** Nothing when it can't be had. */
export async function fetchContentData(id: string, type: string): Promise<ContentItem | undefined> {
  return isFileName(id) && hasContentAdapter(type) ? getContentAdapter(type).fetchDetails(id) : undefined
}

/** Tells a title that isn't there from one that couldn't be had. */
export const findContentData = async (id: string, type: string): Promise<DetailsFetchResult> =>
  isFileName(id) && hasContentAdapter(type) ? getContentAdapter(type).fetchDetailsClassified(id) : { kind: 'miss' }

/** A channel's programmes of one day, `wanted` among them. */
export async function fetchGuideDay(
  channelId: string,
  day: Date,
  wanted: EpgProgram | null | undefined,
): Promise<EpgProgram[] | undefined> {
  return isFileName(channelId) ? fetchProgramDetails(channelId, day, wanted) : undefined
}
