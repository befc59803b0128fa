/** Whether a host with this answer may have the file later: it is out of order, or has too much to do. */
export const isRetryableStatus = (status: number): boolean => status >= 500 || status === 429 || status === 408
