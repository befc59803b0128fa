// Loads the programme guide: one file a day for each bundle of channels or radio stations.
import dayjs from 'dayjs'
import { serviceTime } from '../../app/clocks/serviceClock'
import { hasContentAdapter } from '../../app/items/contentAdapters'
import { inSlices } from '../../app/performance/slices'
import { epgStore } from '../../app/stores/epgStore'
import { type EpgChannel, settleGuide } from '../../schemas/epg'
import { recordsOf } from '../../schemas/values'
import { fetchContentBundles } from '../catalogue/loading/contentBundles'
import { beginLoad, entitledBundles, watchSession } from '../catalogue/loading/entitlement'
import { readInParts } from '../catalogue/loading/parseInParts'
import { checkIfAccessToContent, typesToLoad } from '../catalogue/menus'
import { deploymentFile } from '../deploymentFile'
import { fetchJsonClassified, isFinal } from '../fetchJson'
import { boundsOfDay } from './boundsOfDay'
import { daysBeside, withDaysBeside } from './wholeDay'

// Radio stations have their guide under a bundle key of its own.
const FOLDERS = { channels: 'channels', radio: 'radios' }

type EpgType = keyof typeof FOLDERS

/** The day in the names of guide files: "05-3-2026". */
export const epgDateText = (date = new Date(serviceTime())) => dayjs(date).format('DD-M-YYYY')

// The long lists are those of the programmes, in each channel.
const readGuide = async (response: Response) => inSlices(settleRows(await readInParts(response, () => 3)))

// Hundreds of channels at once would stop a television.
function* settleRows(file: unknown) {
  const rows: EpgChannel[] = []
  for (const row of recordsOf(file)) {
    rows.push(...settleGuide([row]))
    yield
  }
  return rows
}

/** Without a date, today's guide. Gives false when a file couldn't be loaded. */
export async function fetchEpgBundles({ type, date }: { type: EpgType; date?: Date }): Promise<boolean> {
  const { setEpgTv, setEpgTvExtra, setEpgRadio } = epgStore.getState()
  const isOtherDay = type === 'channels' && date !== undefined
  const store = type === 'radio' ? setEpgRadio : isOtherDay ? setEpgTvExtra : setEpgTv
  const thisLoad = beginLoad(store)
  const day = date ?? new Date(serviceTime())
  const { guides, isMissing, ...answered } = await fetchDay(type, day)
  // Where there was a guide yesterday, today's is only late.
  const isLate = isMissing && store === setEpgTv && epgStore.getState().epgTv.length > 0
  const complete = answered.complete && !isLate
  const guide = mergeEpgs(guides)
  // Without them the day is shown as far as it is known.
  const beside = await Promise.all(daysBeside(guide, day).map(other => fetchDay(type, other)))
  const others = beside.map(other => mergeEpgs(other.guides))
  const whole = others.length > 0 ? await inSlices(withDaysBeside(guide, others, day)) : guide

  if (thisLoad.isOutdated()) return complete

  // Another day's guide must never stay under a new date. Today's is better old than empty.
  if (complete || guides.length > 0 || isOtherDay) {
    thisLoad.noteWritten()
    store(whole)
  }
  return complete
}

// What one day's files hold.
async function fetchDay(type: EpgType, day: Date) {
  const { own, upsell } = entitledBundles(type)
  const file = `${epgDateText(day)}_minified_bundle.json`
  const files = await Promise.all(
    [...own, ...upsell].map(id =>
      fetchJsonClassified(deploymentFile(FOLDERS[type], 'epg', `${id}_${file}`), { retries: 0, read: readGuide }),
    ),
  )
  const guides = files.flatMap(loaded => (loaded.kind === 'ok' ? [loaded.json as EpgChannel[]] : []))
  // Many services have no guide for radio. A day without any for channels is hardly what a refusal means.
  const mayRefuse = guides.length > 0 || type === 'radio'
  const complete = files.every(loaded => (mayRefuse ? isFinal(loaded) : loaded.kind !== 'error'))
  return { guides, complete, isMissing: files.length > 0 && guides.length === 0 }
}

/**
 * A channel stands in several bundles: the first one counts. Two channels may have one name. Ordered by channel number.
 */
export function mergeEpgs(guides: EpgChannel[][]): EpgChannel[] {
  const merged: EpgChannel[] = []
  const ids = new Set<string | undefined>()
  for (const channels of guides) {
    const added = channels.filter(({ i }) => !ids.has(i))
    for (const { i } of added) ids.add(i)
    merged.push(...added)
  }
  return merged.sort((one, other) => Number(one.d ?? 0) - Number(other.d ?? 0))
}

export const reloadEpgChannels = () => reload('Channels', 'channels')
export const reloadEpgRadio = () => reload('Radios', 'radio')

// True also when the operator has none. A profile without the menu loads it too: the next one may have it.
async function reload(contentType: 'Channels' | 'Radios', type: EpgType): Promise<boolean> {
  if (!typesToLoad().includes(contentType) || !hasContentAdapter(contentType)) return true
  const results = await Promise.all([fetchContentBundles({ type: contentType }), fetchEpgBundles({ type })])
  return results.every(Boolean)
}

export async function reloadEpg(): Promise<boolean> {
  const results = await Promise.all([reloadEpgChannels(), reloadEpgRadio()])
  return results.every(Boolean)
}

/** What `epgLoadedDate` of the store says of today's guide. In another time zone the day has other hours. */
export function guideDayText(): string {
  const begin = new Date(boundsOfDay(serviceTime()).from * 1000)
  return `${epgDateText(begin)} ${new Date().getTimezoneOffset()}`
}

export const isGuideOld = (): boolean => epgStore.getState().epgLoadedDate !== guideDayText()

let renewal: Promise<boolean> | undefined

/** Loads today's guide unless the store holds it already. Callers that come meanwhile share the load. */
export async function renewTodaysGuide(): Promise<boolean> {
  if (!isGuideOld()) return true
  const today = guideDayText()
  const isSameSession = watchSession()
  renewal ??= reloadEpg()
    .then(isComplete => {
      if (isComplete && isSameSession()) epgStore.setState({ epgLoadedDate: today })
      return isComplete
    })
    .finally(() => {
      renewal = undefined
    })
  return renewal
}

/** A device that wakes up may find its network a moment later; a guide that is missing isn't asked for each minute. */
const RETRY_MS = { first: 30_000, longest: 600_000 }
let followedAt = 0
let waitMs = 0

/** For what plays past midnight and asks again and again. After a failure it gives false for a while, that doubles. */
export async function followTodaysGuide(): Promise<boolean> {
  if (renewal) return renewal
  if (isGuideOld() && Math.abs(Date.now() - followedAt) < waitMs) return false
  followedAt = Date.now()
  const isToday = await renewTodaysGuide()
  waitMs = isToday ? 0 : Math.min(2 * waitMs || RETRY_MS.first, RETRY_MS.longest)
  return isToday
}

/**
 * Counted from today. The guide of that day goes to `epgTvExtra` of the store. Gives false when it couldn't be loaded.
 */
export async function getEpgDataOtherDate(days: number): Promise<boolean> {
  if (!checkIfAccessToContent('Channels')) return true
  return fetchEpgBundles({ type: 'channels', date: dayjs(serviceTime()).add(days, 'day').toDate() })
}
