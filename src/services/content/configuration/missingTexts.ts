import { backoffDelay } from '../../../base/app/clocks/jitter'
import { appStore } from '../../../base/app/stores/appStore'
import { deviceStore, onConnected } from '../../../base/app/stores/deviceStore'
import { hasTexts } from '../../../base/app/texts/texts'
import { deploymentFileUrl } from '../deploymentFileUrl'
import { type DescriptorLanguage, getLanguages, hasCurrentTexts } from './appLoader'

/** The longest delays between retries, if the selected language has no texts and otherwise. */
const MAX_DELAY_MS = { selected: 60_000, other: 3_600_000 }

/** Resolves when the texts of all languages have loaded since the start. */
export async function fetchMissingTexts(
  languages: readonly DescriptorLanguage[],
  client: string | undefined,
): Promise<void> {
  // All services use the texts of the start, even if the viewer selects one with another folder.
  const folder = deploymentFileUrl()
  for (let failures = 0; languages.some(({ name }) => name && !hasCurrentTexts(name)); failures++) {
    const { selectedLanguage } = appStore.getState()
    const longest = MAX_DELAY_MS[hasTexts(selectedLanguage) ? 'other' : 'selected']
    await waitForRetry(backoffDelay(failures, { longest }))
    if (deviceStore.getState().isConnectedToNetwork)
      await getLanguages(languages, client, { isInBackground: true, folder })
  }
}

/** The wait ends early if the viewer selects a language without texts, or when the connection is back. */
const waitForRetry = (ms: number) =>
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
