import { faTrashCan } from '@fortawesome/free-regular-svg-icons/faTrashCan'
import { faDownload } from '@fortawesome/free-solid-svg-icons/faDownload'
import { ItemActionsSheet } from '../../kit/modals/itemActions/ItemActionsSheet'
import type { ItemAction } from '../../kit/modals/itemActions/itemActions'
import { useItemActionsModalStyling } from '../../kit/modals/itemActions/useItemActionsHost'
import { type BatchRequest, downloadDialogStore } from './downloadDialogStore'

/** Closes the sheet, unless another request has replaced this one. */
const createCloseHandler = (request: BatchRequest) => () =>
  downloadDialogStore.setState(({ batch }) => (batch === request ? { batch: undefined } : undefined))

export function BatchDownloadOptions({ request }: { request: BatchRequest }) {
  const { header, onDownloadMissing, onRemove } = request
  const actions: ItemAction[] = [
    {
      icon: faTrashCan,
      labelKey: 'remove_downloads',
      onPress: onRemove,
      danger: true,
      testID: 'batch_download_remove',
    },
  ]
  if (onDownloadMissing) {
    const testID = 'batch_download_missing'
    actions.unshift({ icon: faDownload, labelKey: 'download_missing', onPress: onDownloadMissing, testID })
  }
  return (
    <ItemActionsSheet
      header={header}
      actions={actions}
      styling={useItemActionsModalStyling('downloads')}
      onPressClose={createCloseHandler(request)}
    />
  )
}
