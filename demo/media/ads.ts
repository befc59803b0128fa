// An ad server with a short video ad that can be skipped, and images for billboards and full-screen ads.
import { type DemoRequest, type DemoRoute, json, mimeTypeOf, textResponse } from '../http'
import { readInitSegment, readSegment, SEGMENT_SECONDS } from './segments'

const CLIP = 'shapes'
/**
 * The duration in the XML has room for one digit only, so this number times the segment length
 * must stay below 10.
 */
const SEGMENTS = 2
const TRACKED_EVENTS = ['creativeView', 'start', 'firstQuartile', 'midpoint', 'thirdQuartile', 'complete', 'skip']

/**
 * The XML declaration must be the very first characters, so nothing may precede it in the
 * template. All addresses start with the origin of the request, which brings the player's reports
 * back to the routes below.
 */
const vast = (origin: string) => `<?xml version="1.0" encoding="UTF-8"?>
<VAST version="3.0"><Ad id="demo"><InLine>
<AdSystem>Demo</AdSystem><AdTitle>Velqora Plus</AdTitle>
<Impression>${origin}/ads/seen/impression</Impression>
<Creatives><Creative><Linear skipoffset="00:00:03">
<Duration>00:00:0${SEGMENTS * SEGMENT_SECONDS}</Duration>
<TrackingEvents>${TRACKED_EVENTS.map(event => `<Tracking event="${event}">${origin}/ads/seen/${event}</Tracking>`).join('')}</TrackingEvents>
<VideoClicks><ClickThrough>${origin}/ads/offer.html</ClickThrough><ClickTracking>${origin}/ads/seen/click</ClickTracking></VideoClicks>
<MediaFiles><MediaFile delivery="progressive" type="video/mp4" width="640" height="360">${origin}/ads/spot.mp4</MediaFile></MediaFiles>
</Linear></Creative></Creatives>
</InLine></Ad></VAST>
`

/**
 * The init segment has to come first, because it describes the tracks that the media segments rely
 * on. Reads run in parallel, but `Promise.all` keeps their order. Segments without a result are
 * dropped, as `Buffer.concat` accepts only buffers.
 */
async function readSpot(): Promise<Buffer> {
  const segments = [
    readInitSegment(CLIP),
    ...Array.from({ length: SEGMENTS }, (_, number) => readSegment(CLIP, number)),
  ]
  return Buffer.concat((await Promise.all(segments)).flatMap(segment => segment ?? []))
}

const PHONE_DEVICE_TYPES = ['2']
const ADVERTISED_PRODUCTS = ['velqora-plus', 'harbour-coffee', 'the-night-train']
/**
 * Shared by all requests, so successive display ads rotate through the products, and the fourth
 * shows the first one again.
 */
let servedAds = 0

/** A billboard is as wide as the page, so its image is relatively higher for phones. */
function displayAd({ origin, query }: DemoRequest) {
  const name = ADVERTISED_PRODUCTS[servedAds++ % ADVERTISED_PRODUCTS.length]
  const imageUrl = (variant: string, width: number, height: number) =>
    `${origin}/resizer/eu/demo-main/slides/images/${name}-${variant}.jpg?w=${width}&h=${height}`
  const isPhone = PHONE_DEVICE_TYPES.includes(query.get('device_type') ?? '')
  const portrait = { creative_url: imageUrl('advert', 1080, 1920), orientation: 'PORTRAIT' }
  const landscape = { creative_url: imageUrl('advert', 1920, 1080), orientation: 'LANDSCAPE' }
  // The image is 1600 by 500 for phones, a ratio of 3.2, and 1600 by 200 otherwise, a ratio of 8.
  const billboard = { creative_url: imageUrl('banner', 1600, isPhone ? 500 : 200), orientation: 'LANDSCAPE' }
  // Full-screen placements get the same product in both orientations. Any other placement name, or
  // none, gets the billboard.
  return json({
    creatives: query.get('placement_name') === 'fullscreen' ? [portrait, landscape] : [billboard],
    click_url: `${origin}/ads/offer.html`,
    click_trackers: [`${origin}/ads/seen/click`],
    impression_trackers: [`${origin}/ads/seen/display`],
    conversion_trackers: [`${origin}/ads/seen/conversion`],
  })
}

const OFFER = `<!doctype html><meta name="viewport" content="width=device-width"><title>The advertiser</title>
<p>This would be the advertiser’s page.</p>`

/**
 * Kept in memory only, so counting starts again with each start of the server.
 */
const eventCounts = new Map<string, number>()

/**
 * Names aren't compared with TRACKED_EVENTS, since impressions, clicks, displays and conversions
 * are reported here as well.
 */
function countEvent(event = '') {
  eventCounts.set(event, (eventCounts.get(event) ?? 0) + 1)
  return textResponse(200, '')
}

/**
 * The patterns are anchored at both ends and don't overlap, so their order doesn't matter. What a
 * group captures reaches `respond` as its second argument, such as the event's name.
 */
export const adRoutes: DemoRoute[] = [
  {
    path: /^\/ads\/\w+\/(?:vast\.xml|v2\.5\/ads\/(?:position|multiple))$/,
    respond: ({ origin }) => ({ type: mimeTypeOf('.xml'), body: vast(origin) }),
  },
  { path: /^\/ads\/spot\.mp4$/, respond: async () => ({ type: mimeTypeOf('.mp4'), body: await readSpot() }) },
  { path: /^\/ads\/\w+\/v2\.5\/ads\/display$/, respond: displayAd },
  { path: /^\/ads\/offer\.html$/, respond: () => ({ type: mimeTypeOf('.html'), body: OFFER }) },
  { path: /^\/ads\/seen\/(\w+)$/, respond: (_, event) => countEvent(event) },
  // How often each event was reported since the start.
  { path: /^\/ads\/seen$/, respond: () => json(Object.fromEntries(eventCounts)) },
]
