/** Resolves to undefined after `limitMs`, without cancelling the request. */
export const withTimeout = <Result>(request: Promise<Result>, limitMs: number): Promise<Result | undefined> =>
  Promise.race([request, new Promise<undefined>(resolve => setTimeout(resolve, limitMs))])
