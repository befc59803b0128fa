// What the storage knows of a title beyond the catalogue. Nothing when it can't be had.
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { fetchProgramDetails } from '../../content/guide/programDetails'
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'

// An id may come from a link, and becomes the name of a file.
const isFileName = (id: string) => !/[/\\]|\.\./.test(id)

export async function fetchContentData(id: string, type: string): Promise<ContentItem | undefined> {
  return isFileName(id) && hasContentAdapter(type) ? getContentAdapter(type).fetchDetails(id) : undefined
}

/** A channel's programmes of one day, `wanted` among them. */
export async function fetchGuideDay(
  channelId: string,
  day: Date,
  wanted: EpgProgram | null | undefined,
): Promise<EpgProgram[] | undefined> {
  return isFileName(channelId) ? fetchProgramDetails(channelId, day, wanted) : undefined
}
