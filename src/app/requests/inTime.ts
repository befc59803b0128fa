/** The answer, or nothing when it takes longer. The request goes on. */
export const inTime = <Answer>(request: Promise<Answer>, limitMs: number): Promise<Answer | undefined> =>
  Promise.race([request, new Promise<undefined>(resolve => setTimeout(resolve, limitMs))])
