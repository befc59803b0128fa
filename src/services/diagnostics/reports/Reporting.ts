// Sends usage reports to the operator.

import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { getGlobals } from '../../../base/app/deployment/globals'
import { toHttpError } from '../../../base/app/requests/serviceResponse'
import { appStore } from '../../../base/app/stores/appStore'
import { navigationStore, type RailContext } from '../../../base/app/stores/navigationStore'
import { reachability } from '../../../base/host/reachability'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { buildCommonShorthand } from './commonFields'
import { newReportKey, queueReport, type Report, removeReport, saveReport, sendNextReport } from './outbox'
import type { ActionType, ContentType, ErrorType, MainType } from './reportTypes'

export type ReportContent = {
  contentType: ContentType
  mainType: MainType
  id: string
  name: string
  subname: string
  image?: string
  provider: string
  tags?: unknown
}

export type WatchReport = {
  duration: number
  content: ReportContent
  position?: number
  total?: number
  isLive?: boolean
  isClosing?: true
}

/** Durations and positions are in seconds. */
type Reports = {
  page: { pageType?: string; duration: number }
  action: { actionType: ActionType }
  error: { errorType: ErrorType; content?: ReportContent; error: string }
  watched: WatchReport
  search: { searchField: 'Title' | 'Actor' | 'Text'; searchValue: string; result?: ContentItem }
}

type Kinds = { [Kind in keyof Reports]: { path: string; fields: (data: Reports[Kind]) => Record<string, unknown> } }

const KINDS: Kinds = {
  page: {
    path: '/appUsage',
    fields: ({ pageType, duration }) => ({
      d: duration,
      ut: 'page',
      pt: pageType,
      ...railFields(navigationStore.getState().consumeLastRailContext()),
    }),
  },
  action: {
    path: '/appUsage',
    fields: ({ actionType }) => ({
      ut: 'action',
      pt: actionType,
      ...railFields(navigationStore.getState().peekLastRailContext()),
    }),
  },
  error: {
    path: '/apps/error',
    fields: ({ errorType, content, error }) => ({
      type: errorType,
      t: serviceTimeSeconds(),
      message: encodeURIComponent(error),
      cn: content?.name,
      cp: content?.provider,
    }),
  },
  watched: {
    path: '/contentConsumption',
    fields: ({ duration, content, position, total, isLive }) => ({
      d: duration,
      p: position,
      pc: position !== undefined && total ? Math.round((position / total) * 100) : undefined,
      td: total || undefined,
      il: isLive,
      ct: normalizeContentType(content.contentType),
      cn: content.name,
      cs: content.subname,
      cp: content.provider,
    }),
  },
  search: {
    path: '/contentSearched',
    fields: ({ searchField, searchValue, result }) => ({
      sf: searchField,
      sv: searchValue,
      ...(result && {
        ct: normalizeContentType(result._contentType),
        cn: result.name,
        cs: '',
        cp: result.provider,
      }),
    }),
  },
}

/** `ct` is the type of the rail or grid from which the viewer continues, `lt` the type of its list. */
const railFields = (context: RailContext | null) => ({ ct: context?.ct, lt: context?.lt || undefined })

/** The plural of a content type, as the reporting service spells it. */
export function normalizeContentType(type: string): string {
  const name = type.toLowerCase()
  if (!name) return ''
  if (name === 'music') return 'Albums'
  return `${name.charAt(0).toUpperCase()}${name.slice(1)}${name.endsWith('s') ? '' : 's'}`
}

/** Undefined if no customer is signed in, or the operator has no reporting service. */
function reportOf<Kind extends keyof Reports>(kind: Kind, data: Reports[Kind]): Report | undefined {
  const common = getGlobals().AppReportingUrl ? buildCommonShorthand() : null
  if (!common) return undefined
  const { path, fields } = KINDS[kind]
  const { client = '', deployment = '' } = appStore.getState().application
  const query = `client=${encodeURIComponent(client)}&deployment=${encodeURIComponent(deployment)}`
  return [`${path}?${query}`, JSON.stringify({ ...common, ...fields(data) })]
}

/** False if the last report has failed. */
let isServiceReachable = true

/** Returns whether the report needn't be sent again. */
async function post([address, body]: Report): Promise<boolean> {
  try {
    const response = await fetch(getGlobals().AppReportingUrl + address, {
      method: 'POST',
      headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
      body,
      // Lets the browser finish the request if the application is closing.
      keepalive: true,
    })
    const { ok } = response
    isServiceReachable = ok
    if (ok) void sendNextReport(post)
    // A refused report isn't sent again, as the service would refuse it again.
    return ok || (await toHttpError(response)).meaning === 'refused'
  } catch {
    isServiceReachable = false
    return false
  }
}

function postWatchReport(report: Report, isClosing: boolean): void {
  const key = newReportKey()
  const isPosted = !isClosing || (isServiceReachable && reachability().isInternetReachable !== false)
  // A report that is posted while the application closes isn't stored first: the next start could send it again.
  const isSaved = !(isClosing && isPosted) && saveReport(key, report)
  if (!isPosted) return
  void post(report).then(isFinal => {
    if (isFinal && isSaved) removeReport(key)
    else if (!isFinal && (isSaved || saveReport(key, report))) queueReport(key)
  })
}

export const Reporting = {
  sendReport<Kind extends keyof Reports>(kind: Kind, data: Reports[Kind]): void {
    const report = reportOf(kind, data)
    if (report && kind === 'watched') postWatchReport(report, 'isClosing' in data)
    else if (report) void post(report)
  },

  /** Stores a report about the current playback, in case the application ends unexpectedly. */
  saveWatchReport(key: string, viewing: WatchReport): boolean {
    const report = reportOf('watched', viewing)
    return report !== undefined && saveReport(key, report)
  },
}
