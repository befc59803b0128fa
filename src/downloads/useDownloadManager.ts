import { useContext } from 'react'
import { DownloadManagerContext } from './DownloadManagerProvider'
import { type DownloadManager, downloadManager } from './service/downloadManager'

export function useDownloadManager(): DownloadManager {
  if (!useContext(DownloadManagerContext)) {
    throw new Error('useDownloadManager must be used within a DownloadManagerProvider')
  }
  return downloadManager
}
