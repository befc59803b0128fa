// Loads the stored metadata of what the current profile has downloaded: films, and series, albums or podcasts with at
// least one downloaded unit.
import type { ContentItem } from '../../base/schemas/contentItem'
import { readMetadata } from './metadata'
import { profileDownloads } from './registry'

export async function loadStoredItem(id: string): Promise<ContentItem | undefined> {
  const task = profileDownloads().find(task => task.id === id || task.parentId === id)
  return task && readMetadata<ContentItem>({ owner: task.owner, id })
}
