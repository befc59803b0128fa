// The items behind the downloads of the chosen profile: each film, and each series, album or podcast with a part of it.
import type { ContentItem } from '../../schemas/contentItem'
import { readRecord } from './records'
import { profileDownloads } from './registry'

export async function loadStoredItem(id: string): Promise<ContentItem | undefined> {
  const task = profileDownloads().find(task => task.id === id || task.parentId === id)
  return task && readRecord<ContentItem>({ owner: task.owner, id })
}
