// Usage reports to the operator. Nobody waits for one, and a lost one is no matter, unless it tells what was watched: that
// leaves with a later one.

import { serviceTimeSeconds } from '../../../app/clocks/serviceClock'
import { getGlobals } from '../../../app/deployment/globals'
import { appStore } from '../../../app/stores/appStore'
import { navigationStore, type RailContext } from '../../../app/stores/navigationStore'
import { reachability } from '../../../host/reachability'
import type { ContentItem } from '../../../schemas/contentItem'
import { buildCommonShorthand } from './commonFields'
import { newReportKey, queueReport, type Report, removeReport, saveReport, sendNextReport } from './reportOutbox'
import type { ActionType, ContentType, ErrorType, MainType } from './reportTypes'

/** What is being played. */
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

export type ViewingReport = {
  duration: number
  content: ReportContent
  position?: number
  total?: number
  isLive?: boolean
  /** The page won't hear whether the report has arrived. */
  isClosing?: true
}

/** Durations and positions are whole seconds. */
type Reports = {
  page: { pageType?: string; duration: number }
  action: { actionType: ActionType }
  error: { errorType: ErrorType; content?: ReportContent; error: string }
  watched: ViewingReport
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

/** Which rail the viewer came from. */
const railFields = (context: RailContext | null) => ({ ct: context?.ct, lt: context?.lt || undefined })

/** The service's plural for a kind of content. */
export function normalizeContentType(type: string): string {
  const word = type.toLowerCase()
  if (!word) return ''
  if (word === 'music') return 'Albums'
  return `${word.charAt(0).toUpperCase()}${word.slice(1)}${word.endsWith('s') ? '' : 's'}`
}

/** Undefined: there is nobody to tell it of, or to. */
function reportOf<Kind extends keyof Reports>(kind: Kind, data: Reports[Kind]): Report | undefined {
  const common = getGlobals().AppReportingUrl ? buildCommonShorthand() : null
  if (!common) return undefined
  const { path, fields } = KINDS[kind]
  const { client = '', deployment = '' } = appStore.getState().application
  const query = `client=${encodeURIComponent(client)}&deployment=${encodeURIComponent(deployment)}`
  return [`${path}?${query}`, JSON.stringify({ ...common, ...fields(data) })]
}

/** These refuse the text itself, and would again. */
const REFUSALS = [400, 413, 422]

/** The last report has arrived. Televisions say that they are connected, whatever the line does. */
let hasLine = true

/** Gives whether the service is done with it. */
async function post([address, body]: Report): Promise<boolean> {
  try {
    const { ok, status } = await fetch(getGlobals().AppReportingUrl + address, {
      method: 'POST',
      headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
      body,
      // What is told as the page closes must outlive it.
      keepalive: true,
    })
    hasLine = ok
    if (ok) void sendNextReport(post)
    return ok || REFUSALS.includes(status)
  } catch {
    hasLine = false
    return false
  }
}

/** The service has it, or gets it later. */
function postViewing(report: Report, isClosing: boolean): void {
  const key = newReportKey()
  // What a closing page posts has arrived, as far as anybody knows, and must not be told twice.
  const isPosted = !isClosing || (hasLine && reachability().isInternetReachable !== false)
  const isKept = !(isClosing && isPosted) && saveReport(key, report)
  if (!isPosted) return
  void post(report).then(isDone => {
    if (isDone && isKept) removeReport(key)
    else if (!isDone && (isKept || saveReport(key, report))) queueReport(key)
  })
}

export const Reporting = {
  sendReport<Kind extends keyof Reports>(kind: Kind, data: Reports[Kind]): void {
    const report = reportOf(kind, data)
    if (report && kind === 'watched') postViewing(report, 'isClosing' in data)
    else if (report) void post(report)
  },

  /** What is known of a viewing that goes on, for the case that the application ends without a word. */
  saveViewing(key: string, viewing: ViewingReport): boolean {
    const report = reportOf('watched', viewing)
    return report !== undefined && saveReport(key, report)
  },
}
