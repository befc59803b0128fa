/** Whether the file may be available later, according to the HTTP status: the server is failing or overloaded. */
export const isRetryableStatus = (status: number): boolean => status >= 500 || status === 429 || status === 408
