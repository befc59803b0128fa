// Renders subtitles over the video, whether they come with the stream or from a separate file.
import type { Cue } from './mediaTypes'

export type TrackStyle = {
  backgroundColor: string
  fontColor: string
  /** Relative to the usual size, such as "150%". */
  fontSize: string
  fontFamily: string
  edgeStyle: string
}

const EDGES: Record<string, string> = {
  dropshadow: '0.06em 0.06em 0.12em #000000',
  raised: '0.03em 0.03em 0 #000000, 0.06em 0.06em 0 #000000',
}

export const subtitleStyle = ({ backgroundColor, fontColor, fontSize, fontFamily, edgeStyle }: TrackStyle) => ({
  backgroundColor,
  color: typeof fontColor === 'string' ? fontColor : '#ffffff',
  fontSize,
  // The application's own fonts are registered by their style, such as "Roboto-Regular".
  fontFamily: `${fontFamily}-Regular, ${fontFamily}, sans-serif`,
  textShadow: EDGES[edgeStyle] ?? 'none',
})

export function createSubtitles(video: HTMLVideoElement, signal: AbortSignal) {
  const element = Object.assign(document.createElement('div'), { className: 'media-subtitles' })
  const textElement = element.appendChild(document.createElement('span'))
  element.dataset.testid = 'player_subtitles'
  let cues: readonly Cue[] = []
  let timer: ReturnType<typeof setTimeout> | undefined

  // A timer renders the next change on time, as `timeupdate` may come just four times a second.
  function render(): void {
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
    if (textElement.textContent !== text) textElement.textContent = text
    const delay = (1000 * (next - now)) / video.playbackRate
    if (!video.paused && delay < 500) timer = setTimeout(render, delay)
  }
  video.addEventListener('timeupdate', render, { signal })

  return {
    element,
    getCues: () => cues,
    setCues(next: readonly Cue[]): void {
      cues = next
      render()
    },
    setStyle: (style: TrackStyle): void => void Object.assign(textElement.style, subtitleStyle(style)),
  }
}

export type Subtitles = ReturnType<typeof createSubtitles>
