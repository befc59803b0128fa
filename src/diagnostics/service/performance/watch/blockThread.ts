/** The whole application stands still for so long. */
export function blockThread(ms: number): void {
  const end = performance.now() + ms
  while (performance.now() < end);
}
