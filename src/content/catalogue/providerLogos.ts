// The logos of content providers, by the provider's name.
import * as z from 'zod/mini'
import { contentStore } from '../../app/stores/contentStore'
import { deploymentFile } from '../deploymentFile'
import { fetchJsonClassified } from '../fetchJson'

const WITHOUT_LOGO = ['', 'No Provider', 'None']

/**
 * One record without a text as its name, or with a logo that is no text, fails the whole list, not
 * just itself.
 */
const ProvidersSchema = z.array(z.looseObject({ name: z.string(), logo: z.optional(z.string()) }))

export function getProviderLogoUrl(
  provider: { name?: string } | undefined,
  logos: ReadonlyMap<string, string>,
): string | undefined {
  const name = provider?.name ?? ''
  // An empty logo also becomes undefined, so callers have one case to handle.
  return WITHOUT_LOGO.includes(name) ? undefined : logos.get(name) || undefined
}

// Without an answer, the known logos stay.
export async function loadProviders(): Promise<void> {
  const file = await fetchJsonClassified(deploymentFile('providers', 'providers.json'))
  if (file.kind === 'error') return
  // Whatever is neither an error nor a readable list ends as an empty list, which clears the known
  // logos.
  const providers = file.kind === 'ok' ? z.safeParse(ProvidersSchema, file.json).data : undefined
  contentStore.getState().setProviderLogos(buildProviderLogoMap(providers ?? []))
}

/**
 * Entries lacking a name or a logo are dropped. Of two with the same name, the later one wins.
 */
const buildProviderLogoMap = (providers: z.output<typeof ProvidersSchema>): Map<string, string> =>
  new Map(providers.flatMap(({ name, logo }) => (name && logo ? [[name, logo]] : [])))
