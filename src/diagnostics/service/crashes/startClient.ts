/*
 * Creates the crash client for the given service and tells it the current context before the
 * caller can send a report.
 */
import type { ReportService } from '../reportServices'
import { type CrashClient, createCrashClient } from './crashClient'
import { ownCrashSettings } from './crashSettings'
import { startCrashReportingContextEnrichment } from './enrichment'

export function startCrashClient(service: ReportService): CrashClient {
  const client = createCrashClient(service, ownCrashSettings())
  startCrashReportingContextEnrichment(client)
  return client
}
