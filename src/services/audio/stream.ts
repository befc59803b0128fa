// Finds the stream address of a unit, or of its downloaded copy.
import { refreshFromCatalogue } from '../content/catalogue/catalogueItems'
import { downloadKeyForItem, findCachedSource } from '../downloads/cachedItems'
import { getDrm } from '../player/addresses/drm'
import { getPlatformStreamUrl, prefersHlsSource, type Streams } from '../player/addresses/platformStream'
import { getToken, type StreamSecurity } from '../player/addresses/streamToken'
import { getStreamTypeCastingAudio } from '../player/addresses/streamType'
import type { StreamSource } from '../player/engine/streamSource'
import { getAudioTypeConfig, unitTypeOf } from './typeConfig'
import type { AudioContentState, AudioPlayerType, AudioUnit } from './types'

/** The address of an episode's video, which is also used while no page shows the video. */
function videoUrlOf({ streams }: AudioUnit): string | undefined {
  const choices = prefersHlsSource() ? [streams?.video_url_apple, streams?.video_url] : [streams?.video_url]
  return choices.find(url => url?.trim())
}

/** Repeats the file extension after the token: a player may recognise the format by the end of the address. */
function withExtensionOf(url: string, signed: string): string {
  const extension = url.slice(url.lastIndexOf('.') + 1)
  return signed.endsWith(extension) ? signed : `${signed}.${extension}`
}

/** Reads the item from the catalogue again: a station may play for days, and its address may have changed meanwhile. */
const latestItem = (type: AudioPlayerType, state: AudioContentState) =>
  (state.item ? refreshFromCatalogue(getAudioTypeConfig(type, state).contentType, state.item) : {}) as {
    security?: StreamSecurity
    streams?: Streams
  }

type Address = { url?: string; isCopy?: true; type?: string }

async function addressOf(type: AudioPlayerType, state: AudioContentState): Promise<Address> {
  const { subItem: unit } = state
  const item = latestItem(type, state)
  if (type === 'Radio') return { url: await getToken(item, getPlatformStreamUrl(item), 'live') }
  if (type === 'Feed' || !unit) return { url: unit?.url }
  const url = (unitTypeOf(type, state) === 'Podcasts' && videoUrlOf(unit)) || unit.streams?.url
  const copy = await findCachedSource(downloadKeyForItem({ _id: '', ...unit }), url)
  if (copy) {
    const [source] = copy.sources ?? []
    return { url: source?.src ?? copy.src ?? url, isCopy: true, type: source?.type }
  }
  return { url: url && withExtensionOf(url, await getToken(item, url)) }
}

/** The stream to load, or undefined if the unit has no address. */
export async function getStreamToken(type: AudioPlayerType, state: AudioContentState) {
  const { url, isCopy, type: copyType } = await addressOf(type, state)
  if (!url) return undefined
  const drm = !isCopy && type !== 'Feed' && getDrm(latestItem(type, state))
  return {
    url,
    // The address of a downloaded copy may not show its format.
    type: copyType ?? getStreamTypeCastingAudio(url) ?? '',
    contentType: getAudioTypeConfig(type, state).contentType,
    // If undefined, the engine would use the DRM settings in the player store.
    drm: drm || {},
  } satisfies StreamSource
}
