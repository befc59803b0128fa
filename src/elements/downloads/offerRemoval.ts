import { downloadManager } from '../../services/downloads/downloadManager'
import { profileDownloads } from '../../services/downloads/registry'
import { loadStoredItem } from '../../services/downloads/storedItems'
import { downloadDialogStore } from './downloadDialogStore'

/** Offers to remove the downloads of a title whose page can't be opened. */
export async function offerRemoval(id: string): Promise<void> {
  const downloads = profileDownloads().filter(task => task.id === id || task.parentId === id)
  if (downloads.length === 0) return
  const title = (await loadStoredItem(id))?.name ?? ''
  const onRemove = () => void downloadManager.removeDownload(...downloads.map(task => task.id))
  downloadDialogStore.setState({ batch: { header: { title }, onRemove } })
}
