/** Callers that request the same key at the same time share one request and its result. */
export function createRequestDeduper<Result>() {
  const pending = new Map<string, Promise<Result>>()
  return (key: string, load: () => Promise<Result>): Promise<Result> => {
    const running = pending.get(key)
    if (running) return running
    const request = load().finally(() => pending.delete(key))
    pending.set(key, request)
    return request
  }
}
