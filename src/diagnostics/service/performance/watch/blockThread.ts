/** Blocks the main thread, to simulate a device that can't keep up. */
export function blockThread(ms: number): void {
  const end = performance.now() + ms
  while (performance.now() < end);
}
