// Counts on this device how often a profile has played genres and tags.

import { findContentAdapter } from '../../../base/app/items/contentAdapters'
import { CONTENT_TYPES } from '../../../base/app/items/contentTypes'
import { appStore } from '../../../base/app/stores/appStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { removeItem, retrieveJson, storeJson } from '../../../base/app/stores/jsonStorage'
import { profileStore } from '../../../base/app/stores/profileStore'
import { findByLanguage } from '../../../base/app/texts/findByLanguage'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { recordsOf } from '../../../base/schemas/values'

export type TallyEntry = { name: string; count: number }

const MAX_NAMES = 20
const UNCOUNTED_TYPES: readonly string[] = ['Cams', 'Games', 'Verticals', 'Playlists', 'Recordings']
const COUNTED_TYPES: readonly string[] = CONTENT_TYPES.filter(type => !UNCOUNTED_TYPES.includes(type))

/** "Music" and "Albums" are the same content type, so they share a list. */
function keyOf(contentType: string, profileId = profileStore.getState().currentProfile.id ?? 'default') {
  const type = findContentAdapter(contentType)?.type ?? contentType
  return COUNTED_TYPES.includes(type) ? `recommendations_${type}_${profileId}` : undefined
}

type Named = Pick<ContentItem, 'tags' | 'genres'>

/** Returns the names in the viewer's language. */
export function tagAndGenreNames({ tags, genres }: Named) {
  const language = appStore.getState().selectedLanguage
  return {
    tags: (tags ?? []).flatMap(({ l, t }) => (l === language && t ? t : [])),
    genres: (genres ?? []).flatMap(genre => findByLanguage(genre, language)?.t || []),
  }
}

export function addPlay(tally: TallyEntry[], name: string): void {
  const known = tally.find(entry => entry.name === name)
  if (known) known.count++
  else if (tally.length < MAX_NAMES) tally.push({ name, count: 1 })
  else {
    const least = tally.reduce((least, { count }, index) => (count < tally[least]!.count ? index : least), 0)
    tally[least] = { name, count: 1 }
  }
}

const readTally = async (key: string) =>
  recordsOf(await retrieveJson(key)).flatMap(({ name, count }) =>
    typeof name === 'string' && typeof count === 'number' ? { name, count } : [],
  )

let lastWrite: Promise<void> = Promise.resolve()

/** Empty while offline. */
export async function readRecommendations(contentType: string): Promise<TallyEntry[]> {
  const key = keyOf(contentType)
  await lastWrite
  return key && deviceStore.getState().isConnectedToNetwork ? readTally(key) : []
}

/** Counts the genres and tags of a title that is played. Does nothing while offline. */
export function writeRecommendation({ contentType, ...item }: Named & { contentType: string }): Promise<void> {
  const key = keyOf(contentType)
  const { tags, genres } = tagAndGenreNames(item)
  const names = new Set([...tags, ...genres])
  if (!key || names.size === 0 || !deviceStore.getState().isConnectedToNetwork) return lastWrite
  // Writes run one after another, because each builds on the counts of the previous one.
  lastWrite = lastWrite.then(async () => {
    const tally = await readTally(key)
    for (const name of names) addPlay(tally, name)
    await storeJson(key, tally)
  })
  return lastWrite
}

export async function removeTallies(profileId: string): Promise<void> {
  await lastWrite
  await Promise.all(COUNTED_TYPES.map(type => removeItem(keyOf(type, profileId) ?? '')))
}
