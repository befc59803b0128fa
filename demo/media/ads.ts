// An ad server with one short ad, which may be skipped.
import { plain, type Route, typeOf } from '../answers'
import { readSegment, readStart, SEGMENT_SECONDS } from './segments'

const CLIP = 'shapes'
const SEGMENTS = 2
const TRACKED = ['start', 'firstQuartile', 'midpoint', 'thirdQuartile', 'complete', 'skip']

const vast = (origin: string) => `<?xml version="1.0" encoding="UTF-8"?>
<VAST version="3.0"><Ad id="demo"><InLine>
<AdSystem>Demo</AdSystem><AdTitle>Velqora Plus</AdTitle>
<Impression>${origin}/ads/seen/impression</Impression>
<Creatives><Creative><Linear skipoffset="00:00:03">
<Duration>00:00:0${SEGMENTS * SEGMENT_SECONDS}</Duration>
<TrackingEvents>${TRACKED.map(event => `<Tracking event="${event}">${origin}/ads/seen/${event}</Tracking>`).join('')}</TrackingEvents>
<MediaFiles><MediaFile delivery="progressive" type="video/mp4" width="640" height="360">${origin}/ads/spot.mp4</MediaFile></MediaFiles>
</Linear></Creative></Creatives>
</InLine></Ad></VAST>
`

async function spot(): Promise<Buffer> {
  const parts = [readStart(CLIP), ...Array.from({ length: SEGMENTS }, (_, number) => readSegment(CLIP, number))]
  return Buffer.concat((await Promise.all(parts)).flatMap(part => part ?? []))
}

export const adRoutes: Route[] = [
  {
    path: /^\/ads\/\w+\/(?:vast\.xml|v2\.5\/ads\/(?:position|multiple))$/,
    answer: ({ origin }) => ({ type: typeOf('.xml'), body: vast(origin) }),
  },
  { path: /^\/ads\/spot\.mp4$/, answer: async () => ({ type: typeOf('.mp4'), body: await spot() }) },
  { path: /^\/ads\/seen\/\w+$/, answer: () => plain(200, '') },
]
