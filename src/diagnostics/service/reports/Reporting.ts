// Usage reports to the operator. They are sent once and forgotten: nobody waits for one, and a lost one is no matter.

import { serviceNow } from '../../../app/clocks/serviceClock'
import { getGlobals } from '../../../app/deployment/globals'
import { appStore } from '../../../app/stores/appStore'
import { navigationStore, type RailContext } from '../../../app/stores/navigationStore'
import type { ContentItem } from '../../../schemas/contentItem'
import { buildCommonShorthand } from './commonFields'
import type { ActionType, ContentType, ErrorType, MainType } from './names'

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

/** Durations and positions are whole seconds. */
type Reports = {
  page: { pageType?: string; duration: number }
  action: { actionType: ActionType }
  error: { errorType: ErrorType; content?: ReportContent; error: string }
  watched: { duration: number; content: ReportContent; position?: number; total?: number; isLive?: boolean }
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
      t: serviceNow(),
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

function postReport(path: string, body: object): void {
  const { AppReportingUrl } = getGlobals()
  if (!AppReportingUrl) return
  const { client = '', deployment = '' } = appStore.getState().application
  const query = `client=${encodeURIComponent(client)}&deployment=${encodeURIComponent(deployment)}`
  fetch(`${AppReportingUrl}${path}?${query}`, {
    method: 'POST',
    headers: { Accept: 'application/json', 'Content-Type': 'application/json' },
    body: JSON.stringify(body),
    // What is told as the page closes must outlive it.
    keepalive: true,
  }).catch(() => {})
}

export const Reporting = {
  sendReport<Kind extends keyof Reports>(kind: Kind, data: Reports[Kind]): void {
    const common = buildCommonShorthand()
    if (common) postReport(KINDS[kind].path, { ...common, ...KINDS[kind].fields(data) })
  },
}
