/** Callers that ask for the same thing at the same time get one answer to one request. */
export function dedupeRequests<Answer>() {
  const pending = new Map<string, Promise<Answer>>()
  return (key: string, ask: () => Promise<Answer>): Promise<Answer> => {
    const running = pending.get(key)
    if (running) return running
    const request = ask().finally(() => pending.delete(key))
    pending.set(key, request)
    return request
  }
}
