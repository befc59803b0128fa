import { faTrashCan } from '@fortawesome/free-regular-svg-icons/faTrashCan'
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faDownload } from '@fortawesome/free-solid-svg-icons/faDownload'
import { faTriangleExclamation } from '@fortawesome/free-solid-svg-icons/faTriangleExclamation'
import { useState } from 'react'
import { getCurrentScreenNameByRef } from '../../base/app/routes/currentScreen'
import { isLocalDownloadAction, type MediaAsset, type MediaCollection } from '../../services/downloads/availability'
import { downloadKeyForItem } from '../../services/downloads/cachedItems'
import { isCellularForbidden } from '../../services/downloads/cellular'
import { downloadManager } from '../../services/downloads/downloadManager'
import type { DownloadStatus } from '../../services/downloads/registry'
import { downloadErrorKey, useDownloadStatus } from '../../services/downloads/status'
import { type ConfirmHost, downloadDialogStore } from './downloadDialogStore'

const BUTTON_STATES: Partial<Record<DownloadStatus | 'expired', { icon: IconDefinition; labelKey: string }>> = {
  done: { icon: faTrashCan, labelKey: 'remove' },
  error: { icon: faTriangleExclamation, labelKey: 'error' },
  expired: { icon: faTriangleExclamation, labelKey: 'expired' },
  loading: { icon: faDownload, labelKey: 'downloading' },
  queued: { icon: faDownload, labelKey: 'queued' },
}
const DOWNLOAD_STATE = { icon: faDownload, labelKey: 'download' }

type Subject = {
  mediaAsset: MediaAsset | null | undefined
  mediaCollection: MediaCollection | null | undefined
  /** Used if the collection has no `_contentType`. */
  contentType?: string
  removeConfirmHost?: ConfirmHost
  onStarted?: () => void
  onRemoved?: () => void
}

export function useSingleDownloadButton(subject: Subject) {
  const { mediaAsset, mediaCollection, contentType, removeConfirmHost, onStarted, onRemoved } = subject
  const [showCellularModal, setShowCellularModal] = useState(false)
  const id = mediaAsset ? downloadKeyForItem(mediaAsset) : ''
  const downloadStatus = useDownloadStatus(id)

  function start(): void {
    if (!mediaAsset || !mediaCollection) return
    if (isCellularForbidden()) {
      setShowCellularModal(true)
      return
    }
    const type = mediaCollection._contentType ?? contentType ?? getCurrentScreenNameByRef()
    void downloadManager.addBatchToQueue([{ mediaAsset, mediaCollection }], type)
    onStarted?.()
  }

  function confirmRemoval(): void {
    const onConfirm = () => {
      void downloadManager.removeDownload(id)
      onRemoved?.()
    }
    const name = mediaAsset?.name || mediaAsset?.title
    const reason = downloadErrorKey(id)
    const failure = reason ? { reason, retry: start } : undefined
    downloadDialogStore.setState({ removal: { ...removeConfirmHost, name, onConfirm, failure } })
  }

  const { icon, labelKey } =
    BUTTON_STATES[downloadErrorKey(id) === 'expired' ? 'expired' : downloadStatus] ?? DOWNLOAD_STATE
  const handlePress = isLocalDownloadAction(downloadStatus) ? confirmRemoval : start
  return { downloadStatus, icon, labelKey, handlePress, showCellularModal, setShowCellularModal }
}
