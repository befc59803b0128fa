// The download button of a single item, or of a collection.
import { useCurrentScreenName } from '../../base/app/routes/currentScreen'
import { useDeviceStore } from '../../base/app/stores/deviceStore'
import { useProfileStore } from '../../base/app/stores/profileStore'
import { isDownloadAvailable, type MediaAsset, type MediaCollection } from '../../services/downloads/availability'
import { registryStore } from '../../services/downloads/registry'
import { CellularDownloadModal } from './CellularDownloadModal'
import { type DownloadButtonStyling, DownloadButtonView } from './DownloadButtonView'
import type { ConfirmHost } from './downloadDialogStore'
import { useCollectionDownload } from './useBatchDownload'
import { useBatchDownloadButtonState } from './useBatchDownloadButtonState'
import { useSingleDownloadButton } from './useSingleDownloadButton'

type Subject = {
  mediaCollection: MediaCollection | null | undefined
  mediaAsset?: MediaAsset | null
  /** Downloads the units of the collection. */
  batchDownload?: boolean
}

export type DownloadButtonProps = DownloadButtonStyling &
  Subject & {
    /** Limits the download of a series to this season. */
    seasonIndex?: number
    removeConfirmHost?: ConfirmHost
  }

export function useIsDownloadButtonVisible(subject: Subject & Partial<DownloadButtonProps>): boolean {
  const { mediaCollection, mediaAsset, batchDownload, removeConfirmHost } = subject
  const connected = useDeviceStore(state => state.isConnectedToNetwork)
  const contentType = useCurrentScreenName()
  const isAvailable = () => isDownloadAvailable({ mediaCollection, mediaAsset, batchDownload, contentType, connected })
  // Re-renders when a purchase or the removal of a download changes the result.
  useProfileStore(isAvailable)
  const isOffered = registryStore(isAvailable)
  // Offline, players hide the button, which would offer to remove the download that is playing. They are recognised by
  // `removeConfirmHost`.
  return isOffered && (connected || !removeConfirmHost)
}

export function DownloadButton(props: DownloadButtonProps) {
  const { mediaCollection, mediaAsset, batchDownload, ...look } = props
  if (!useIsDownloadButtonVisible(props) || !mediaCollection) return null
  if (batchDownload) return <BatchButton {...look} collection={mediaCollection} />
  return <SingleButton {...look} collection={mediaCollection} asset={mediaAsset} />
}

type InnerProps = Omit<DownloadButtonProps, keyof Subject> & { collection: MediaCollection }

function SingleButton({
  collection,
  asset,
  removeConfirmHost,
  ...look
}: InnerProps & { asset: Subject['mediaAsset'] }) {
  const contentType = useCurrentScreenName()
  const button = useSingleDownloadButton({
    mediaAsset: asset,
    mediaCollection: collection,
    contentType,
    removeConfirmHost,
  })
  return (
    <>
      <DownloadButtonView
        {...look}
        icon={button.icon}
        labelKey={button.labelKey}
        isQueued={button.downloadStatus === 'queued'}
        ring={button.downloadStatus === 'loading' ? {} : undefined}
        onPress={button.handlePress}
      />
      <CellularDownloadModal visible={button.showCellularModal} onClose={() => button.setShowCellularModal(false)} />
    </>
  )
}

function BatchButton({ collection, seasonIndex, removeConfirmHost: _, ...look }: InnerProps) {
  const contentType = useCurrentScreenName()
  const download = useCollectionDownload(collection, collection._contentType ?? contentType, seasonIndex)
  const button = useBatchDownloadButtonState({ ...download, optionsHeader: { title: collection.name ?? '' } })
  if (!download.hasDownloadableContent) return null
  return <BatchButtonView {...look} button={button} />
}

export function BatchButtonView({
  button,
  ...look
}: DownloadButtonStyling & { button: ReturnType<typeof useBatchDownloadButtonState> }) {
  const { handlePress, showCellularModal, setShowCellularModal, ...state } = button
  return (
    <>
      <DownloadButtonView {...look} {...state} onPress={handlePress} />
      <CellularDownloadModal visible={showCellularModal} onClose={() => setShowCellularModal(false)} />
    </>
  )
}
