// Sends a tester's bug report, with details about the state of the application.
import { getGlobals } from '../../../base/app/deployment/globals'
import { getNavHistory } from '../../../base/app/routes/navigationHistory'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { playerStore } from '../../../base/app/stores/playerStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { ALL_PROFILES_FILE, profileFile } from '../../profiles/documents/fileNames'
import { getDirectFileUrl } from '../../profiles/storage/directStorage'
import { redactSecrets } from '../redactSecrets'
import { bugService, postReport } from '../reportServices'
import { companionStore } from './companion'

export function buildReportExtra(): string {
  const { appId, userId } = authStore.getState()
  const { selectedProfileId } = profileStore.getState()
  const { reportData } = playerStore.getState()
  const hasStorage = Boolean(appStore.getState().application.storage?.service)
  return JSON.stringify({
    appId,
    packageId: getGlobals().AppPackageID,
    username: userId,
    navHistory: getNavHistory(),
    ...(selectedProfileId &&
      hasStorage && {
        selectedProfileJsonUrl: getDirectFileUrl(userId, profileFile(selectedProfileId)),
        profilesV2JsonUrl: getDirectFileUrl(userId, ALL_PROFILES_FILE),
      }),
    ...(reportData && { player: reportData }),
  })
}

/** Rejects if the report hasn't arrived. */
export async function sendBugReport(text: string, extra: string): Promise<void> {
  const service = bugService()
  if (!service) throw new Error('No service for bug reports is configured')
  const { AppName: app, App_Version: version } = getGlobals()
  const { session } = companionStore.getState()
  await postReport(service, '/reports', { key: service.key, app, version, session, text: redactSecrets(text), extra })
}
