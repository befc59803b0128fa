import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { contentStore } from '../../../base/app/stores/contentStore'
import { recordsOf } from '../../../base/schemas/values'
import { deploymentFileUrl } from '../deploymentFileUrl'
import { fetchJsonClassified } from '../fetchJson'
import type { LoadedFiles } from './loading/unfinishedLoad'

const WITHOUT_LOGO = ['', 'No Provider', 'None']

export function getProviderLogoUrl(
  provider: { name?: string } | undefined,
  logos: ReadonlyMap<string, string>,
): string | undefined {
  const name = provider?.name ?? ''
  return WITHOUT_LOGO.includes(name) ? undefined : logos.get(name) || undefined
}

/** If the request fails, the current logos stay. A 404 removes them. */
export async function loadProviders(loadedFiles: LoadedFiles): Promise<void> {
  const file = await fetchJsonClassified(deploymentFileUrl('providers', 'providers.json'))
  if (file.kind === 'error') return
  loadedFiles.set('providers', { at: elapsedTimeMs() })
  contentStore.getState().setProviderLogos(buildProviderLogoMap(file.kind === 'ok' ? file.json : undefined))
}

const isName = (value: unknown): value is string => typeof value === 'string' && value !== ''

const buildProviderLogoMap = (providers: unknown): Map<string, string> =>
  new Map(recordsOf(providers).flatMap(({ name, logo }) => (isName(name) && isName(logo) ? [[name, logo]] : [])))
