// What the storage knows of a title beyond the catalogue. Nothing when it can't be had.
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { epgStore } from '../../app/stores/epgStore'
import { fetchProgramDetails } from '../../content/guide/programDetails'
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'

// An id may come from a link, and becomes the name of a file.
const isFileName = (id: string) => !/[/\\]|\.\./.test(id)

export async function fetchContentData(id: string, type: string): Promise<ContentItem | undefined> {
  return isFileName(id) && hasContentAdapter(type) ? getContentAdapter(type).fetchDetails(id) : undefined
}

/** A channel's programmes on the day that the guide shows. */
export async function fetchGuideDay(channelId: string): Promise<EpgProgram[] | undefined> {
  const day = new Date()
  day.setDate(day.getDate() + epgStore.getState().epgOffSetDay)
  return isFileName(channelId) ? fetchProgramDetails(channelId, day) : undefined
}
