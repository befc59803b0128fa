/** Thrown if the code of a `lazyModule` can't be loaded. */
export class CodeLoadError extends Error {
  override name = 'CodeLoadError'
}
