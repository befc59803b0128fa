// One stay of the focus on a tile: wait, look the stream up, load it paused, play it.
import type { StreamSource } from '../../player/service/engine/streamSource'
import type { PreviewSource } from './previewSource'
import type { PreviewTiming } from './previewTiming'

/** `isDue`: its time to play has come. */
export type TilePreview = { stream: StreamSource; isDue: boolean } | 'locked'

/** Until the returned function is called. What is looked up after that is dropped. */
export function runPreview(
  { autoplay, delayMs, preloadDelayMs }: PreviewTiming,
  lookUp: () => Promise<PreviewSource>,
  show: (preview: TilePreview) => void,
): () => void {
  let isOver = false
  let isDue = false
  let source: Promise<PreviewSource> | undefined

  async function load() {
    // The artwork stays, which is all that a viewer needs to know of a failure.
    source ??= lookUp().catch(() => undefined)
    const stream = await source
    if (stream && !isOver) show(stream === 'locked' ? stream : { stream, isDue })
  }
  function play() {
    isDue = true
    load()
  }
  // A timer that is given no finite time fires at once.
  const after = (time: number | null, step: () => void) =>
    autoplay && time !== null && Number.isFinite(time) ? setTimeout(step, time) : undefined
  const timers = [after(preloadDelayMs, load), after(delayMs, play)]

  return () => {
    isOver = true
    for (const timer of timers) clearTimeout(timer)
  }
}
