/** Resolves to undefined if the request takes longer than `limitMs`, without cancelling it. */
export const withTimeout = <Result>(request: Promise<Result>, limitMs: number): Promise<Result | undefined> =>
  Promise.race([request, new Promise<undefined>(resolve => setTimeout(resolve, limitMs))])
