/** Thrown if the code of a component can't be loaded. */
export class CodeLoadError extends Error {
  override name = 'CodeLoadError'
}
