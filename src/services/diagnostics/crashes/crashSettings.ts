// Describes the build to the crash service.
import { BUILD_GLOBALS, getGlobals } from '../../../base/app/deployment/globals'

const ENABLED_RELEASE_STAGES: readonly string[] = ['production', 'staging']

type BuildSettings = { version: string; uid: unknown; clientId?: string; isStaging: boolean; isDev: boolean }

function buildClientAppVersion(version: string, uid: unknown): string {
  const suffix = String(uid ?? '').trim()
  return suffix ? `${version}-${suffix}` : version
}

export function buildCrashReportingConfig(settings: BuildSettings, platform: string) {
  const { version, uid, clientId, isStaging, isDev } = settings
  return {
    appVersion: platform === 'web' ? buildClientAppVersion(version, uid) : version,
    appType: clientId || undefined,
    releaseStage: isDev ? 'development' : isStaging ? 'staging' : 'production',
    enabledReleaseStages: ENABLED_RELEASE_STAGES,
    metadata: { client: { id: clientId || undefined, uid: uid || undefined } },
  }
}

export function currentCrashSettings() {
  const { App_Version, uid, AppPackageID, isStaging } = getGlobals()
  const isDev = import.meta.env?.DEV === true
  return buildCrashReportingConfig(
    { version: App_Version, uid, clientId: AppPackageID, isStaging, isDev },
    BUILD_GLOBALS.PLATFORM,
  )
}
