// Asks before a download is removed. Draws nothing while nobody asks.
import { RemoveDownloadConfirm } from './RemoveDownloadConfirm'
import { requestStore } from './requests'

export function RemoveDownloadConfirmHost() {
  const request = requestStore(({ removal }) => removal)
  return request && <RemoveDownloadConfirm request={request} />
}
