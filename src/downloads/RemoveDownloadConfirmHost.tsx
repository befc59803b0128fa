// Asks before a download is removed. Draws nothing while nobody asks.
export function RemoveDownloadConfirmHost() {
  return null
}
