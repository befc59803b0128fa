// Schedules when the preview of a tile loads, and when it plays.
import type { StreamSource } from '../../../services/player/engine/streamSource'
import type { PreviewSource } from './previewSource'
import type { PreviewTiming } from './previewTiming'

/** `isDue`: whether the stream may play. */
export type TilePreview = { stream: StreamSource; isDue: boolean } | 'locked'

/** The returned function cancels the preview: a stream that is found later is ignored. */
export function runPreview(
  { autoplay, delayMs, preloadDelayMs }: PreviewTiming,
  lookUp: () => Promise<PreviewSource>,
  show: (preview: TilePreview) => void,
): () => void {
  let isOver = false
  let isDue = false
  let source: Promise<PreviewSource> | undefined

  async function load() {
    // After a failure the artwork stays, and the viewer needs no message.
    source ??= lookUp().catch(() => undefined)
    const stream = await source
    if (stream && !isOver) show(stream === 'locked' ? stream : { stream, isDue })
  }
  function play() {
    isDue = true
    load()
  }
  // `setTimeout` with an infinite delay would fire at once.
  const schedule = (time: number | null, step: () => void) =>
    autoplay && time !== null && Number.isFinite(time) ? setTimeout(step, time) : undefined
  const timers = [schedule(preloadDelayMs, load), schedule(delayMs, play)]

  return () => {
    isOver = true
    for (const timer of timers) clearTimeout(timer)
  }
}
