/** The response, or undefined after `limitMs`. The request isn't cancelled. */
export const withTimeout = <Result>(request: Promise<Result>, limitMs: number): Promise<Result | undefined> =>
  Promise.race([request, new Promise<undefined>(resolve => setTimeout(resolve, limitMs))])
