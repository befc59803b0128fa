// Offers what can be done with the downloads of a whole season or album. Draws nothing while nobody asks.
export function BatchDownloadOptionsHost() {
  return null
}
