/** The code of a screen or layout could not be fetched: a fault of the connection, which concerns the whole page. */
export class CodeLoadError extends Error {
  override name = 'CodeLoadError'
}
