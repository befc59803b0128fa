// Loads the programme guide: one file a day for each bundle of channels or radio stations.
import dayjs from 'dayjs'
import { backoffDelay, jitter, VISIBLE_JITTER_MS } from '../../app/clocks/jitter'
import { jitteredNow, onJitteredMinute, onMinute } from '../../app/clocks/minuteClock'
import { serviceTimeMs } from '../../app/clocks/serviceClock'
import { hasContentAdapter } from '../../app/items/contentAdapters'
import { runInSlices } from '../../app/performance/timeSlicing'
import { epgStore } from '../../app/stores/epgStore'
import { coerceGuide, type EpgChannel } from '../../schemas/epg'
import { recordsOf } from '../../schemas/values'
import { fetchContentBundles } from '../catalogue/loading/contentBundles'
import { createLoadGuard, createSessionGuard, entitledBundles } from '../catalogue/loading/entitlement'
import { readJsonInSlices } from '../catalogue/loading/parseJsonInSlices'
import { checkIfAccessToContent, typesToLoad } from '../catalogue/menus'
import { deploymentFile } from '../deploymentFile'
import { fetchJsonClassified, isFinalResponse } from '../fetchJson'
import { missingAdjacentDays, withAdjacentDays } from './adjacentDays'
import { boundsOfDay } from './boundsOfDay'
import { guideOfChannel } from './guideOfChannel'
import { programOnAir } from './onAir'

// Radio stations have their guide under a bundle key of its own.
const FOLDERS = { channels: 'channels', radio: 'radios' }

type EpgType = keyof typeof FOLDERS

/** The day in the names of guide files: "05-3-2026". */
export const epgDateText = (date = new Date(serviceTimeMs())) => dayjs(date).format('DD-M-YYYY')

// The long lists are those of the programmes, in each channel.
const readGuide = async (response: Response) => runInSlices(coerceRows(await readJsonInSlices(response, () => 3)))

// Hundreds of channels at once would stop a television.
function* coerceRows(file: unknown) {
  const rows: EpgChannel[] = []
  for (const row of recordsOf(file)) {
    rows.push(...coerceGuide([row]))
    yield
  }
  return rows
}

/** The lists of the store, by the end of their names. */
const SLOTS = {
  channels: { today: 'Tv', tomorrow: 'TvTomorrow', other: 'TvExtra' },
  radio: { today: 'Radio', tomorrow: 'RadioTomorrow', other: 'Radio' },
} as const

type When = keyof (typeof SLOTS)['radio']
type Slot = (typeof SLOTS)[EpgType][When]

const listIn = (slot: Slot) => epgStore.getState()[`epg${slot}`]
const setList = (slot: Slot, guide: EpgChannel[]) => epgStore.getState()[`setEpg${slot}`](guide)

type Files = { from: number; names: ReadonlySet<string>; isComplete: boolean }
/** Of which files a list of the store is made: those of its day that aren't among them are still to come. */
const filesOf = new WeakMap<readonly EpgChannel[], Files>()

/** In another time zone the same day has other hours. */
function heldIn(slot: Slot, day: Date): ReadonlySet<string> | undefined {
  const files = filesOf.get(listIn(slot))
  return files?.from === boundsOfDay(day.getTime()).from ? files.names : undefined
}

function namesOfDay(type: EpgType, day: Date): string[] {
  const { own, upsell } = entitledBundles(type)
  const file = `${epgDateText(day)}_minified_bundle.json`
  return [...own, ...upsell].map(id => deploymentFile(FOLDERS[type], 'epg', `${id}_${file}`))
}

/** `isMissingOnly`: what has come of that day isn't asked for again. */
type Wanted = { type: EpgType; date?: Date; isMissingOnly?: boolean }

/** Without a date, today's guide. Gives false when a file couldn't be loaded. */
export const fetchEpgBundles = ({ type, date, isMissingOnly }: Wanted): Promise<boolean> =>
  loadDay(type, date ? 'other' : 'today', date ?? new Date(serviceTimeMs()), isMissingOnly)

async function loadDay(type: EpgType, when: When, day: Date, isMissingOnly = false): Promise<boolean> {
  const slot = SLOTS[type][when]
  const thisLoad = createLoadGuard(slot)
  const names = namesOfDay(type, day)
  const had = heldIn(slot, day) ?? new Set()
  const files = await fetchFiles(isMissingOnly ? names.filter(name => !had.has(name)) : names)
  const arrived = files.flatMap(({ name, guide }) => (guide ? name : []))
  const guide = mergeEpgs(files.flatMap(({ guide }) => (guide ? [guide] : [])))
  // Without them the day is shown as far as it is known.
  const beside = await Promise.all(missingAdjacentDays(guide, day).map(other => fetchFiles(namesOfDay(type, other))))
  const others = beside.map(files => mergeEpgs(files.flatMap(({ guide }) => (guide ? [guide] : []))))
  const whole = others.length > 0 ? await runInSlices(withAdjacentDays(guide, others, day)) : guide

  // Many services have no guide for radio. A day without any for channels is hardly what a refusal means, and where there
  // was a guide yesterday, today's is only late.
  const isThere = type === 'radio' || arrived.length + had.size > 0
  const isLate = slot === 'Tv' && names.length > 0 && listIn(slot).length > 0
  const complete = isThere ? files.every(isFinalResponse) : !isLate && files.every(({ kind }) => kind !== 'error')
  if (!thisLoad.isOutdated()) {
    thisLoad.noteWritten()
    show(type, slot, day, whole, arrived, complete)
  }
  return complete
}

/** What is known stays until better is there. Only another day's programmes never stand under a new date. */
function show(
  type: EpgType,
  slot: Slot,
  day: Date,
  guide: EpgChannel[],
  arrived: readonly string[],
  isComplete: boolean,
): void {
  const held = heldIn(slot, day)
  const isWhole = namesOfDay(type, day).every(name => arrived.includes(name))
  const stays = slot === 'Tv' || slot === 'Radio' || held?.size
  if (isWhole || !stays) setList(slot, guide)
  else if (arrived.length > 0) setList(slot, mergeEpgs([guide, listIn(slot)]))
  const { from } = boundsOfDay(day.getTime())
  filesOf.set(listIn(slot), { from, names: new Set([...(held ?? []), ...arrived]), isComplete })
}

const fetchFiles = (names: string[]) =>
  Promise.all(
    names.map(async name => {
      const file = await fetchJsonClassified(name, { retries: 0, read: readGuide })
      return { ...file, name, guide: file.kind === 'ok' ? (file.json as EpgChannel[]) : undefined }
    }),
  )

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

const MENUS = { channels: 'Channels', radio: 'Radios' } as const

// A profile without the menu loads it too: the next one may have it.
const isOffered = (type: EpgType) => typesToLoad().includes(MENUS[type]) && hasContentAdapter(MENUS[type])
const offeredTypes = () => (['channels', 'radio'] as const).filter(isOffered)

export const reloadEpgChannels = () => reload('channels')
export const reloadEpgRadio = () => reload('radio')

export async function reloadEpg(): Promise<boolean> {
  const results = await Promise.all([reloadEpgChannels(), reloadEpgRadio()])
  return results.every(Boolean)
}

// True also when the operator has none.
async function reload(type: EpgType): Promise<boolean> {
  if (!isOffered(type)) return true
  const results = await Promise.all([fetchContentBundles({ type: MENUS[type] }), fetchEpgBundles({ type })])
  return results.every(Boolean)
}

/** What `epgLoadedDate` of the store says of a day's guide. In another time zone the day has other hours. */
export function guideDayText(day = new Date(serviceTimeMs())): string {
  const begin = new Date(boundsOfDay(day.getTime()).from * 1000)
  return `${epgDateText(begin)} ${begin.getTimezoneOffset()}`
}

export const isGuideOld = (): boolean => epgStore.getState().epgLoadedDate !== guideDayText()

const dayOf = (when: When) =>
  dayjs(serviceTimeMs())
    .add(when === 'tomorrow' ? 1 : 0, 'day')
    .toDate()

function isLacking(when: 'today' | 'tomorrow'): boolean {
  return offeredTypes().some(type => {
    const held = heldIn(SLOTS[type][when], dayOf(when))
    return held ? namesOfDay(type, dayOf(when)).some(name => !held.has(name)) : when === 'tomorrow'
  })
}

/** False also while a part of it is still to come: nobody knows yet what its channels show. */
export const isGuideComplete = (): boolean => !isGuideOld() && !isLacking('today')

/** Whether a channel without programmes has none: a file that couldn't be had may hold them. */
export const hasAllChannelGuides = (): boolean => filesOf.get(epgStore.getState().epgTv)?.isComplete !== false

/** At midnight the guide that was read beforehand becomes today's. Nobody is asked for it. */
function beginDay(): void {
  if (!isGuideOld()) return
  const types = offeredTypes()
  for (const type of types) {
    const { today, tomorrow } = SLOTS[type]
    const day = dayOf('today')
    const arrived = [...(heldIn(tomorrow, day) ?? [])]
    if (arrived.length === 0) continue
    createLoadGuard(today).noteWritten()
    show(type, today, day, withShown(listIn(tomorrow), listIn(today)), arrived, true)
    setList(tomorrow, [])
    if (type === types[0]) epgStore.setState({ epgLoadedDate: guideDayText() })
  }
}

/** For some seconds, pages go on showing what has ended at midnight. */
const withShown = (guide: readonly EpgChannel[], before: readonly EpgChannel[]): EpgChannel[] =>
  guide.map(row => {
    const shown = programOnAir(guideOfChannel(before, row.i ?? '')?.epg, jitteredNow())
    return shown && !programOnAir(row.epg, jitteredNow()) ? { ...row, epg: [shown, ...(row.epg ?? [])] } : row
  })

let renewal: Promise<boolean> | undefined

/** Loads what is missing of today's guide. Callers that come meanwhile share the load. */
export async function refreshTodaysGuide(): Promise<boolean> {
  beginDay()
  if (isGuideComplete()) return true
  const today = guideDayText()
  const isSameSession = createSessionGuard()
  renewal ??= loadMissing('today')
    .then(isComplete => {
      if (isComplete && isSameSession()) epgStore.setState({ epgLoadedDate: today })
      return isComplete
    })
    .finally(() => {
      renewal = undefined
    })
  return renewal
}

/** The day for which the channels themselves were read last: who leaves a television on gets them with the guide. */
let lineupDay = ''

async function loadMissing(when: 'today' | 'tomorrow'): Promise<boolean> {
  const day = dayOf(when)
  const types = offeredTypes()
  const [results] = await Promise.all([
    Promise.all(types.map(type => loadDay(type, when, day, true))),
    lineupDay !== guideDayText(day) && loadLineup(types, guideDayText(day)),
  ])
  return results.every(Boolean)
}

async function loadLineup(types: EpgType[], day: string): Promise<void> {
  const results = await Promise.all(types.map(type => fetchContentBundles({ type: MENUS[type] })))
  if (results.every(Boolean)) lineupDay = day
}

const HOUR_MS = 3_600_000
/** Each device's own share of the hours before midnight, and of the moments after it. */
const AHEAD_MS = jitter(3 * HOUR_MS)
const BEHIND_MS = jitter(VISIBLE_JITTER_MS)
const RETRY_MS = { first: 30_000, longest: HOUR_MS / 2 }

/** The tries of each day that have not brought all of it. */
const tries = { today: { day: '', failures: 0, at: 0, pause: 0 }, tomorrow: { day: '', failures: 0, at: 0, pause: 0 } }

/**
 * For whatever goes on by itself and asks again and again: what is missing of today's guide, and tomorrow's before midnight.
 * False while today's isn't there.
 */
export async function refreshTodaysGuideWhenDue(): Promise<boolean> {
  if (renewal) return renewal
  beginDay()
  const { from, to } = boundsOfDay(serviceTimeMs())
  if (!isGuideComplete()) await loadWhenDue('today', from * 1000 + BEHIND_MS, refreshTodaysGuide)
  else if (isLacking('tomorrow')) void loadWhenDue('tomorrow', to * 1000 - AHEAD_MS, () => loadMissing('tomorrow'))
  return !isGuideOld()
}

/** For as long as a page is open. Returns what ends it. */
export function startGuideRefresh(): () => void {
  const stops = [onMinute(beginDay), onJitteredMinute(() => void refreshTodaysGuideWhenDue())]
  return () => {
    for (const stop of stops) stop()
  }
}

async function loadWhenDue(when: keyof typeof tries, first: number, load: () => Promise<unknown>): Promise<void> {
  const now = serviceTimeMs()
  const day = guideDayText(dayOf(when))
  const { failures, at, pause } = tries[when].day === day ? tries[when] : { failures: 0, at: 0, pause: 0 }
  if (now < first || (at <= now && now < at + pause)) return
  tries[when] = { day, failures: failures + 1, at: now, pause: backoffDelay(failures, RETRY_MS) }
  await load()
}

/**
 * Counted from today. The guide of that day goes to `epgTvExtra` of the store. Gives false when it couldn't be loaded.
 */
export async function getEpgDataOtherDate(days: number): Promise<boolean> {
  if (!checkIfAccessToContent('Channels')) return true
  return fetchEpgBundles({ type: 'channels', date: dayjs(serviceTimeMs()).add(days, 'day').toDate() })
}
