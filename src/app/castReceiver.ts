import { appStore } from './stores/appStore'

// The receiver application for casting, when the descriptor names one.
export function getCastReceiverAppId(): string | undefined {
  return appStore.getState().application.branding?.castingid?.trim() || undefined
}
