import { faTrashCan } from '@fortawesome/free-regular-svg-icons/faTrashCan'
import { faDownload } from '@fortawesome/free-solid-svg-icons/faDownload'
import { useState } from 'react'
import { getTranslation } from '../../base/app/texts/texts'
import type { ItemActionsHeader } from '../../kit/modals/itemActions/itemActions'
import type { BatchStatus } from '../../services/downloads/batchStatus'
import { isCellularForbidden } from '../../services/downloads/cellular'
import { downloadDialogStore } from './downloadDialogStore'
import type { BatchDownload } from './useBatchDownload'

const LABELS: Record<BatchStatus, string> = {
  none: 'download',
  partial: 'download',
  queued: 'queued',
  loading: 'downloading',
  done: 'remove',
}

type Props = Omit<BatchDownload, 'hasDownloadableContent'> & {
  optionsHeader: ItemActionsHeader
}

export function useBatchDownloadButtonState(props: Props) {
  const { downloadAllStatus, downloadProgress, handleDownloadAll, handleRemoveDownloaded, optionsHeader, failure } =
    props
  const { downloaded, total, queued, loading } = downloadProgress
  const [showCellularModal, setShowCellularModal] = useState(false)
  const progressText = downloadAllStatus === 'none' || total === 0 ? undefined : `${downloaded}/${total}`
  const isMissing = downloaded + queued + loading < total

  const remove = () => void handleRemoveDownloaded()
  const download = () => (isCellularForbidden() ? setShowCellularModal(true) : void handleDownloadAll())
  const openOptions = () =>
    downloadDialogStore.setState({
      batch: {
        header: {
          subtitle: [progressText, failure && getTranslation(failure)].filter(Boolean).join(' · '),
          ...optionsHeader,
        },
        onDownloadMissing: isMissing ? download : undefined,
        onRemove: remove,
      },
    })

  return {
    icon: downloadAllStatus === 'done' ? faTrashCan : faDownload,
    labelKey: LABELS[downloadAllStatus],
    progressText,
    isQueued: downloadAllStatus === 'queued',
    /** Props of `DownloadProgressRing` while the batch is downloading. */
    ring: downloadAllStatus === 'loading' ? { downloaded, total } : undefined,
    handlePress: downloadAllStatus === 'none' && !failure ? download : openOptions,
    showCellularModal,
    setShowCellularModal,
  }
}
