// Loads the metadata that is stored with the current profile's downloads.
import type { ContentItem } from '../../base/schemas/contentItem'
import { readMetadata } from './metadata'
import { profileDownloads } from './registry'

export async function loadStoredItem(id: string): Promise<ContentItem | undefined> {
  const task = profileDownloads().find(task => task.id === id || task.parentId === id)
  return task && readMetadata<ContentItem>({ owner: task.owner, id })
}
