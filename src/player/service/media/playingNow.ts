// What the media cores play, for whoever has to know what a lost network means to the viewer.
import { isOnDevice } from '../engine/streamSource'

type Core = { readonly active: { currentTime: number } }

const sources = new Map<Core, { url: string }>()

/** `source`: what the core plays from now on. */
export function noteSource(core: Core, source: { url: string } | undefined): void {
  if (source) sources.set(core, source)
  else sources.delete(core)
}

/** Such a title needs no network. */
export const playsFromDevice = (): boolean => [...sources.values()].some(isOnDevice)

/** Another one than before tells that something has moved. */
export const sumOfPlaces = (): number => [...sources.keys()].reduce((sum, { active }) => sum + active.currentTime, 0)
