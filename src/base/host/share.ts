// The system's share sheet, which Firefox on computers doesn't have.

export const canShare = (): boolean => typeof navigator.share === 'function'

/** Does nothing where the browser has no share sheet. */
export function share(content: { title: string; text: string; url: string }): void {
  navigator.share?.(content).catch(() => {})
}
