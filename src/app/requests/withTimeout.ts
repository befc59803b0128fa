/** The response, or undefined after `limitMs`. The request isn't cancelled. */
export const withTimeout = <Answer>(request: Promise<Answer>, limitMs: number): Promise<Answer | undefined> =>
  Promise.race([request, new Promise<undefined>(resolve => setTimeout(resolve, limitMs))])
