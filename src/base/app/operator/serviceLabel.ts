import { appStore } from '../stores/appStore'

/** The name of the operator's service as in its storage folder, such as "demo-main-one". */
export function serviceLabel(): string {
  const { client, deployment, branding } = appStore.getState().application
  return [client, deployment, branding?.service].join('-').toLowerCase()
}

type StoredEntry = { service?: string }

/** Entries from old versions don't name a service, so they belong to every service. */
export const belongsToService = (label: string, { service }: StoredEntry): boolean =>
  service === undefined || service === label

/** In another service, the same user name may belong to another person. */
export const belongsToCurrentService = (entry: StoredEntry): boolean => belongsToService(serviceLabel(), entry)
