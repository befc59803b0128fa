// Loads the files with the details of titles and programmes.
import type { DetailsFetchResult } from '../../base/app/items/adapterTypes'
import { getContentAdapter, hasContentAdapter } from '../../base/app/items/contentAdapters'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { EpgProgram } from '../../base/schemas/epg'
import { fetchDetailedPrograms } from '../content/guide/programDetails'

// An id may come from a link and becomes part of a file's URL, so it must not lead to another folder.
const isFileName = (id: string) => !/[/\\]|\.\./.test(id)

/** Returns nothing if the details can't be loaded. */
export async function fetchContentData(id: string, type: string): Promise<ContentItem | undefined> {
  return isFileName(id) && hasContentAdapter(type) ? getContentAdapter(type).fetchDetails(id) : undefined
}

/** Distinguishes a title that doesn't exist from a failed request. */
export const fetchContentDataClassified = async (id: string, type: string): Promise<DetailsFetchResult> =>
  isFileName(id) && hasContentAdapter(type) ? getContentAdapter(type).fetchDetailsClassified(id) : { kind: 'miss' }

/** The details of a channel's programmes on `day`, or on an adjacent day that has the programme `wanted`. */
export async function fetchProgramsOfDay(
  channelId: string,
  day: Date,
  wanted: EpgProgram | null | undefined,
): Promise<EpgProgram[] | undefined> {
  return isFileName(channelId) ? fetchDetailedPrograms(channelId, day, wanted) : undefined
}
