// The system's share sheet, which not every browser has.

export const canShare = (): boolean => typeof navigator.share === 'function'

/** Does nothing without a sheet. A viewer who dismisses it has made no error. */
export function share(content: { title: string; text: string; url: string }): void {
  navigator.share?.(content).catch(() => {})
}
