// The category that was chosen on a genre tile, on its way to the page that opens on it.
let pending: { type: string; index: number } | undefined

/** `index` counts the categories that the profile sees, as the rows of a multirail do. */
export function setPendingInitialCategory(type: string, index: number): void {
  pending = { type, index }
}

/** Whoever asks first takes it, also a page that it wasn't meant for. */
export function consumePendingInitialCategory(screenName: string): number | undefined {
  const taken = pending
  pending = undefined
  return taken?.type === screenName ? taken.index : undefined
}
