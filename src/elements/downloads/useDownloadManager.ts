import { useContext } from 'react'
import { type DownloadManager, downloadManager } from '../../services/downloads/downloadManager'
import { DownloadManagerContext } from './DownloadManagerProvider'

export function useDownloadManager(): DownloadManager {
  if (!useContext(DownloadManagerContext)) {
    throw new Error('useDownloadManager must be used within a DownloadManagerProvider')
  }
  return downloadManager
}
