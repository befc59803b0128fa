// From a unit to the address that plays: the copy on the device, else the operator's, signed where it has to be.
import { refreshFromCatalogue } from '../../content/catalogue/catalogueItems'
import { downloadKeyForItem, findCachedSource } from '../../downloads/service/cachedItems'
import { getDrm } from '../../player/service/addresses/drm'
import { getPlatformStreamUrl, prefersHlsSource, type Streams } from '../../player/service/addresses/platformStream'
import { getToken, type StreamSecurity } from '../../player/service/addresses/streamToken'
import { getStreamTypeCastingAudio } from '../../player/service/addresses/streamType'
import type { StreamSource } from '../../player/service/engine/streamSource'
import type { AudioContentState, AudioPlayerType, AudioUnit } from './audioTypes'
import { effectiveType, kindOf } from './kinds'

/** An episode that has a picture plays with it, whether it is looked at or not. */
function videoUrlOf({ streams }: AudioUnit): string | undefined {
  const choices = prefersHlsSource() ? [streams?.video_url_apple, streams?.video_url] : [streams?.video_url]
  return choices.find(url => url?.trim())
}

/** Some players go by the last letters of an address, so the file's ending is repeated behind a token. */
function withEndingOf(url: string, signed: string): string {
  const ending = url.slice(url.lastIndexOf('.') + 1)
  return signed.endsWith(ending) ? signed : `${signed}.${ending}`
}

/** A station may be on for days, and its address may have moved. */
const itemOf = (type: AudioPlayerType, state: AudioContentState) =>
  (state.item ? refreshFromCatalogue(kindOf(type, state).contentType, state.item) : {}) as {
    security?: StreamSecurity
    streams?: Streams
  }

type Address = { url?: string; isCopy?: true; type?: string }

async function addressOf(type: AudioPlayerType, state: AudioContentState): Promise<Address> {
  const { subItem: unit } = state
  const item = itemOf(type, state)
  if (type === 'Radio') return { url: await getToken(item, getPlatformStreamUrl(item), 'live') }
  if (type === 'Feed' || !unit) return { url: unit?.url }
  const url = (effectiveType(type, state) === 'Podcasts' && videoUrlOf(unit)) || unit.streams?.url
  const copy = await findCachedSource(downloadKeyForItem({ _id: '', ...unit }), url)
  if (copy) {
    const [source] = copy.sources ?? []
    return { url: source?.src ?? copy.src ?? url, isCopy: true, type: source?.type }
  }
  return { url: url && withEndingOf(url, await getToken(item, url)) }
}

/** Nothing where there is no address. */
export async function getStreamToken(type: AudioPlayerType, state: AudioContentState) {
  const { url, isCopy, type: copyType } = await addressOf(type, state)
  if (!url) return undefined
  const drm = !isCopy && type !== 'Feed' && getDrm(itemOf(type, state))
  return {
    url,
    // The address of a copy doesn't tell.
    type: copyType ?? getStreamTypeCastingAudio(url) ?? '',
    contentType: kindOf(type, state).contentType,
    // Never that of the film before.
    drm: drm || {},
  } satisfies StreamSource
}
