import type { ReportService } from '../reportServices'
import { type CrashClient, createCrashClient } from './crashClient'
import { currentCrashSettings } from './crashSettings'
import { startCrashReportingContextEnrichment } from './enrichment'

export function startCrashClient(service: ReportService): CrashClient {
  const client = createCrashClient(service, currentCrashSettings())
  startCrashReportingContextEnrichment(client)
  return client
}
