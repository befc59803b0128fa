// Another language stands in for one whose texts didn't come, until they do.
import { backoffDelay } from '../../app/clocks/jitter'
import { appStore } from '../../app/stores/appStore'
import { deviceStore, onConnected } from '../../app/stores/deviceStore'
import { hasTexts } from '../../app/texts/texts'
import { type DescriptorLanguage, getLanguages } from './appLoader'

/** An operator may also name a language that has no texts at all. */
const LONGEST_PAUSE_MS = { spoken: 60_000, other: 3_600_000 }

/** Asks for them again until they are there. */
export async function fetchMissingTexts(
  languages: readonly DescriptorLanguage[],
  client: string | undefined,
): Promise<void> {
  for (let failures = 0; languages.some(({ name }) => name && !hasTexts(name)); failures++) {
    const { selectedLanguage } = appStore.getState()
    const longest = LONGEST_PAUSE_MS[hasTexts(selectedLanguage) ? 'other' : 'spoken']
    await pauseUntilNeeded(backoffDelay(failures, { longest }))
    if (deviceStore.getState().isConnectedToNetwork) await getLanguages(languages, client)
  }
}

/** It ends early for a viewer who chooses such a language, and with a new connection. */
const pauseUntilNeeded = (ms: number) =>
  new Promise<void>(resolve => {
    const end = () => {
      clearTimeout(timer)
      for (const stop of stops) stop()
      resolve()
    }
    const timer = setTimeout(end, ms)
    const stops = [
      appStore.subscribe(({ selectedLanguage }, before) => {
        if (selectedLanguage !== before.selectedLanguage && !hasTexts(selectedLanguage)) end()
      }),
      onConnected(end),
    ]
  })
