import { expect, test, vi } from 'vitest'
import { flattenCue } from './streamCues'

// The library expects a browser's globals.
for (const name of ['self', 'window']) vi.stubGlobal(name, globalThis)
vi.stubGlobal('navigator', { userAgent: '', platform: '', language: 'en' })
vi.stubGlobal('location', { protocol: 'http:' })
vi.stubGlobal('document', { createElement: () => ({}), documentElement: {} })
const { default: shaka } = await import('shaka-player/dist/shaka-player.compiled-es2021')

const TTML = `<tt xmlns="http://www.w3.org/ns/ttml"><body><div>
  <p begin="00:00:01" end="00:00:03">Who is<br/>there? <span>Nobody.</span></p>
  <p begin="00:00:05" end="00:00:07">Good.</p>
</div></body></tt>`
const VTT = `WEBVTT

00:01.000 --> 00:03.000
Who is
there? <i>Nobody.</i>

00:05.000 --> 00:07.000
Good.`

test.each([
  ['TTML', new shaka.text.TtmlTextParser(), TTML],
  ['WebVTT', new shaka.text.VttTextParser(), VTT],
])('each cue of a %s file has its own time', (_, parser, text) => {
  const time = { periodStart: 0, segmentStart: 0, segmentEnd: 60, vttOffset: 0 }
  expect(parser.parseMedia(new TextEncoder().encode(text), time, null, []).flatMap(flattenCue)).toEqual([
    { startTime: 1, endTime: 3, content: 'Who is\nthere? Nobody.' },
    { startTime: 5, endTime: 7, content: 'Good.' },
  ])
})
