import { appStore } from '../stores/appStore'

/** Names the service that the application runs on, as its storage does: "demo-main-one". */
export function serviceLabel(): string {
  const { client, deployment, branding } = appStore.getState().application
  return [client, deployment, branding?.service].join('-').toLowerCase()
}

type Kept = { service?: string }

/** What older clients have stored names none. */
export const belongsToService = (label: string, { service }: Kept): boolean =>
  service === undefined || service === label

/** In another service, the same user name may be somebody else's. */
export const belongsToCurrentService = (kept: Kept): boolean => belongsToService(serviceLabel(), kept)
