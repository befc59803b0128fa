import { appStore } from './stores/appStore'

/** Names the service that the application runs on, as its storage does: "demo-main-one". */
export function serviceLabel(): string {
  const { client, deployment, branding } = appStore.getState().application
  return [client, deployment, branding?.service].join('-').toLowerCase()
}

/** In another service, the same user name may be somebody else's. */
export const isOfThisService = ({ service }: { service?: string }): boolean =>
  service === undefined || service === serviceLabel()
