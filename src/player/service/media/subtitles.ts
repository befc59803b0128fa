// Draws the subtitles over the picture, whether they come with the stream or from a file beside it.
import type { Cue } from './mediaTypes'

export type TrackStyle = {
  backgroundColor: string
  fontColor: string
  /** Of the usual size, such as "150%". */
  fontSize: string
  fontFamily: string
  edgeStyle: string
}

const EDGES: Record<string, string> = {
  dropshadow: '0.06em 0.06em 0.12em #000000',
  raised: '0.03em 0.03em 0 #000000, 0.06em 0.06em 0 #000000',
}

/** The look of a line; the settings show a sample with it. */
export const subtitleLook = ({ backgroundColor, fontColor, fontSize, fontFamily, edgeStyle }: TrackStyle) => ({
  backgroundColor,
  color: typeof fontColor === 'string' ? fontColor : '#ffffff',
  fontSize,
  // The application's own fonts are known by the names of their files.
  fontFamily: `${fontFamily}-Regular, ${fontFamily}, sans-serif`,
  textShadow: EDGES[edgeStyle] ?? 'none',
})

export function createSubtitles(video: HTMLVideoElement, signal: AbortSignal) {
  const element = Object.assign(document.createElement('div'), { className: 'media-subtitles' })
  const line = element.appendChild(document.createElement('span'))
  element.dataset.testid = 'player_subtitles'
  let cues: readonly Cue[] = []
  let timer: ReturnType<typeof setTimeout> | undefined

  // The element tells its time four times a second, which is too coarse: a timer meets the next change.
  function draw(): void {
    clearTimeout(timer)
    const now = video.currentTime
    const shown = new Set<string>()
    let next = Number.POSITIVE_INFINITY
    for (const { startTime, endTime, content } of cues) {
      if (endTime <= now) continue
      if (startTime <= now) shown.add(content)
      next = Math.min(next, startTime <= now ? endTime : startTime)
    }
    const text = [...shown].join('\n')
    if (line.textContent !== text) line.textContent = text
    const wait = (1000 * (next - now)) / video.playbackRate
    if (!video.paused && wait < 500) timer = setTimeout(draw, wait)
  }
  video.addEventListener('timeupdate', draw, { signal })

  return {
    element,
    getCues: () => cues,
    setCues(next: readonly Cue[]): void {
      cues = next
      draw()
    },
    setStyle: (style: TrackStyle): void => void Object.assign(line.style, subtitleLook(style)),
  }
}

export type Subtitles = ReturnType<typeof createSubtitles>
