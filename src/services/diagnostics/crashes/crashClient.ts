import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { redactSecrets } from '../redactSecrets'
import { postReport, type ReportService } from '../reportServices'
import type { buildCrashReportingConfig } from './crashSettings'

type Metadata = Record<string, unknown>
type Breadcrumb = { at: number; type: 'navigation' | 'state'; message: string; metadata?: Metadata }

const MAX_BREADCRUMBS = 25

export type CrashClient = ReturnType<typeof createCrashClient>

export function createCrashClient(service: ReportService, settings: ReturnType<typeof buildCrashReportingConfig>) {
  const { enabledReleaseStages, metadata: firstTabs, ...app } = settings
  const tabs: Record<string, Metadata | undefined> = { ...firstTabs }
  const breadcrumbs: Breadcrumb[] = []
  let context: string | undefined
  let user: { id?: string; name?: string } = {}

  return {
    addMetadata(tab: string, metadata: Metadata): void {
      tabs[tab] = metadata
    },
    setContext(text: string): void {
      context = text
    },
    setUser(id: string | undefined, name: string | undefined): void {
      user = { id, name }
    },
    leaveBreadcrumb(message: string, metadata: Metadata | undefined, type: Breadcrumb['type']): void {
      breadcrumbs.push({ at: serviceTimeMs(), type, message, metadata })
      if (breadcrumbs.length > MAX_BREADCRUMBS) breadcrumbs.shift()
    },
    async notify(error: Error, details: { isHandled: boolean; context?: Metadata }): Promise<void> {
      if (!enabledReleaseStages.includes(app.releaseStage)) return
      await postReport(service, '', {
        key: service.key,
        at: serviceTimeMs(),
        app,
        isHandled: details.isHandled,
        error: redactSecrets({ name: error.name, message: error.message, stack: error.stack }),
        context,
        user,
        metadata: { ...tabs, context: redactSecrets(details.context) },
        breadcrumbs: redactSecrets(breadcrumbs),
      })
    },
  }
}
