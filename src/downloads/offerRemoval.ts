import { downloadDialogStore } from './downloadDialogStore'
import { downloadManager } from './service/downloadManager'
import { profileDownloads } from './service/registry'
import { loadStoredItem } from './service/storedItems'

/** Offers to remove the downloads of a title that no page shows any longer while there is a connection. */
export async function offerRemoval(id: string): Promise<void> {
  const held = profileDownloads().filter(task => task.id === id || task.parentId === id)
  if (held.length === 0) return
  const title = (await loadStoredItem(id))?.name ?? ''
  const onRemove = () => void downloadManager.removeDownload(...held.map(task => task.id))
  downloadDialogStore.setState({ batch: { header: { title }, onRemove } })
}
