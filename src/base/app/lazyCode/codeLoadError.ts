/**
 * Thrown if the code of a component can't be loaded. The whole page shows the error then, because a missing element
 * would look like an empty page.
 */
export class CodeLoadError extends Error {
  override name = 'CodeLoadError'
}
