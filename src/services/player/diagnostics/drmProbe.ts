// Logs DRM settings, licence requests and player errors, for developers.
import { debugSwitches } from '../../../base/app/deployment/debugSwitches'

/** The log must not contain any secrets: pass addresses through `probeUrl`, and keys through `probeSecret`. */
export function drmProbe(tag: string, details: () => Record<string, unknown> = () => ({})): void {
  if (debugSwitches().drm) console.info(`[drm] ${tag}`, details())
}

export const probeUrl = (url: string | undefined) =>
  url ? { present: true, base: url.split('?')[0], hasQuery: url.includes('?'), length: url.length } : { present: false }

export const probeSecret = (secret: string | undefined) =>
  secret ? { present: true, length: secret.length } : { present: false }

export const redactUrlsInText = (text: string): string =>
  text.replace(/(https?:\/\/[^\s"')?]*)\?[^\s"')]*/g, '$1?<redacted>')
