import { appStore } from '../stores/appStore'

/** The name of the operator's service, such as "demo-main-one". */
export function serviceSlug(): string {
  const { client, deployment, branding } = appStore.getState().application
  return [client, deployment, branding?.service].join('-').toLowerCase()
}

type StoredEntry = { service?: string }

/** Entries from old versions don't name a service, so they count for every service. */
export const belongsToService = (slug: string, { service }: StoredEntry): boolean =>
  service === undefined || service === slug

/** The owner's user name isn't enough to check an entry: in another service, it may belong to another person. */
export const belongsToCurrentService = (entry: StoredEntry): boolean => belongsToService(serviceSlug(), entry)
