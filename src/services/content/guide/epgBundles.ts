// Loads the programme guide: one file a day for each bundle of channels or radio stations.
import dayjs from 'dayjs'
import { backoffDelay, jitter, VISIBLE_CONTENT_JITTER_MS } from '../../../base/app/clocks/jitter'
import { jitteredNow, onJitteredMinute, onMinute } from '../../../base/app/clocks/minuteClock'
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { runInSlices } from '../../../base/app/performance/timeSlicing'
import { epgStore, useEpgStore } from '../../../base/app/stores/epgStore'
import { coerceGuide, type EpgChannel } from '../../../base/schemas/epg'
import { recordsOf } from '../../../base/schemas/values'
import { fetchContentBundles } from '../catalogue/loading/contentBundles'
import { createLoadGuard, createSessionGuard, ownAndUpsellBundles } from '../catalogue/loading/entitlement'
import { readJsonInSlices } from '../catalogue/loading/parseJsonInSlices'
import { checkIfAccessToContent, typesToLoad } from '../catalogue/menus'
import { deploymentFileUrl } from '../deploymentFileUrl'
import { fetchJsonClassified, isFinalResponse } from '../fetchJson'
import { missingAdjacentDays, withAdjacentDays } from './adjacentDays'
import { boundsOfDay } from './boundsOfDay'
import { guideOfChannel } from './guideOfChannel'
import { programOnAir } from './onAir'

// The bundle keys of the guides, and the folders of their files.
const FOLDERS = { channels: 'channels', radio: 'radios' }

type EpgType = keyof typeof FOLDERS

/** The day in the names of guide files: "05-3-2026". */
export const epgDateText = (date = new Date(serviceTimeMs())) => dayjs(date).format('DD-M-YYYY')

// Parses the lists of programmes in slices: they are three brackets deep in the file, as in `[{ "epg": [`.
const readGuide = async (response: Response) => runInSlices(coerceRows(await readJsonInSlices(response, () => 3)))

// Coerces one channel per step, to keep the page responsive.
function* coerceRows(file: unknown) {
  const rows: EpgChannel[] = []
  for (const row of recordsOf(file)) {
    rows.push(...coerceGuide([row]))
    yield
  }
  return rows
}

/** The suffixes of the guide store's field names: today's guide of the channels is in `epgTv`. */
const SLOTS = {
  channels: { today: 'Tv', tomorrow: 'TvTomorrow', other: 'TvExtra' },
  radio: { today: 'Radio', tomorrow: 'RadioTomorrow', other: 'Radio' },
} as const

type GuideDay = keyof (typeof SLOTS)['radio']
type Slot = (typeof SLOTS)[EpgType][GuideDay]

const listIn = (slot: Slot) => epgStore.getState()[`epg${slot}`]
const setList = (slot: Slot, guide: EpgChannel[]) => epgStore.getState()[`setEpg${slot}`](guide)

type LoadedDay = { from: number; names: ReadonlySet<string>; isComplete: boolean }
/** The day of each loaded list in the store, and which files of that day are loaded. */
const filesOf = new WeakMap<readonly EpgChannel[], LoadedDay>()

/**
 * The loaded files of a list, if the list is for this day. Days are compared by their start, because in another time
 * zone the same date has other hours.
 */
function loadedFileNames(slot: Slot, day: Date): ReadonlySet<string> | undefined {
  const files = filesOf.get(listIn(slot))
  return files?.from === boundsOfDay(day.getTime()).from ? files.names : undefined
}

function fileNamesOfDay(type: EpgType, day: Date): string[] {
  const { own, upsell } = ownAndUpsellBundles(type)
  const file = `${epgDateText(day)}_minified_bundle.json`
  return [...own, ...upsell].map(id => deploymentFileUrl(FOLDERS[type], 'epg', `${id}_${file}`))
}

/** Loads today's guide. */
export const fetchEpgBundles = ({ type }: { type: EpgType }): Promise<boolean> =>
  loadDay(type, 'today', new Date(serviceTimeMs()))

/** `isMissingOnly`: files of that day that are loaded already aren't requested again. */
async function loadDay(type: EpgType, when: GuideDay, day: Date, isMissingOnly = false): Promise<boolean> {
  const slot = SLOTS[type][when]
  const thisLoad = createLoadGuard(slot)
  const names = fileNamesOfDay(type, day)
  const alreadyLoaded = loadedFileNames(slot, day) ?? new Set()
  const files = await fetchFiles(isMissingOnly ? names.filter(name => !alreadyLoaded.has(name)) : names)
  const newNames = files.flatMap(({ name, guide }) => (guide ? name : []))
  const guide = mergeEpgs(files.flatMap(({ guide }) => (guide ? [guide] : [])))
  // If the files of the adjacent days can't be loaded, the day is shown without its missing hours.
  const adjacentFiles = await Promise.all(
    missingAdjacentDays(guide, day).map(other => fetchFiles(fileNamesOfDay(type, other))),
  )
  const adjacentGuides = adjacentFiles.map(files => mergeEpgs(files.flatMap(({ guide }) => (guide ? [guide] : []))))
  const fullGuide = adjacentGuides.length > 0 ? await runInSlices(withAdjacentDays(guide, adjacentGuides, day)) : guide

  // Missing files are normal for radio, and for channels if another file of the day has loaded. If none has, but
  // today's list already holds a guide, the load counts as failed.
  const acceptsMissingFiles = type === 'radio' || newNames.length + alreadyLoaded.size > 0
  const isLate = slot === 'Tv' && names.length > 0 && listIn(slot).length > 0
  const complete = acceptsMissingFiles
    ? files.every(isFinalResponse)
    : !isLate && files.every(({ kind }) => kind !== 'error')
  if (!thisLoad.isOutdated()) {
    thisLoad.noteWritten()
    updateList(type, slot, day, fullGuide, newNames, complete)
  }
  return complete
}

/**
 * Today's list keeps the old programmes of channels whose file is missing. Other lists are replaced at once if they
 * hold a different day.
 */
function updateList(
  type: EpgType,
  slot: Slot,
  day: Date,
  guide: EpgChannel[],
  newNames: readonly string[],
  isComplete: boolean,
): void {
  const loadedBefore = loadedFileNames(slot, day)
  const isFullyLoaded = fileNamesOfDay(type, day).every(name => newNames.includes(name))
  const keepsPrograms = slot === 'Tv' || slot === 'Radio' || loadedBefore?.size
  if (isFullyLoaded || !keepsPrograms) setList(slot, guide)
  else if (newNames.length > 0) setList(slot, mergeEpgs([guide, listIn(slot)]))
  const { from } = boundsOfDay(day.getTime())
  filesOf.set(listIn(slot), { from, names: new Set([...(loadedBefore ?? []), ...newNames]), isComplete })
}

const fetchFiles = (names: string[]) =>
  Promise.all(
    names.map(async name => {
      const file = await fetchJsonClassified(name, { retries: 0, read: readGuide })
      return { ...file, name, guide: file.kind === 'ok' ? (file.json as EpgChannel[]) : undefined }
    }),
  )

/**
 * Merges the guides of several bundles, sorted by channel number. A channel in several bundles is taken from the first.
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

// Whether the operator offers a guide of this type.
const isOffered = (type: EpgType) => typesToLoad().includes(MENUS[type]) && hasContentAdapter(MENUS[type])
const offeredTypes = () => (['channels', 'radio'] as const).filter(isOffered)

export const reloadEpgChannels = () => reload('channels')
export const reloadEpgRadio = () => reload('radio')

// Reloads the channels or stations, and today's guide.
async function reload(type: EpgType): Promise<boolean> {
  if (!isOffered(type)) return true
  const results = await Promise.all([fetchContentBundles({ type: MENUS[type] }), fetchEpgBundles({ type })])
  return results.every(Boolean)
}

/** The value of `epgLoadedDate` in the store for a day's guide. It includes the time zone's offset. */
export function guideDayKey(day = new Date(serviceTimeMs())): string {
  const begin = new Date(boundsOfDay(day.getTime()).from * 1000)
  return `${epgDateText(begin)} ${begin.getTimezoneOffset()}`
}

export const isGuideOld = (): boolean => epgStore.getState().epgLoadedDate !== guideDayKey()

const dayOf = (when: GuideDay) =>
  dayjs(serviceTimeMs())
    .add(when === 'tomorrow' ? 1 : 0, 'day')
    .toDate()

function lacksFiles(when: 'today' | 'tomorrow'): boolean {
  return offeredTypes().some(type => {
    const loaded = loadedFileNames(SLOTS[type][when], dayOf(when))
    return loaded ? fileNamesOfDay(type, dayOf(when)).some(name => !loaded.has(name)) : when === 'tomorrow'
  })
}

/** Whether today's guide is loaded, and none of its files is known to be missing. */
export const isGuideComplete = (): boolean => !isGuideOld() && !lacksFiles('today')

/** Returns false while the first guide of the channels loads. */
export const hasAllChannelGuides = (): boolean => filesOf.get(epgStore.getState().epgTv)?.isComplete ?? !currentLoad

/** The result changes when channels get programmes that the pages lacked, but not when a new day begins. */
export const useLateGuide = () => useEpgStore(({ epgTv }) => (epgTv.length > 0 && hasAllChannelGuides()) || epgTv)

/** The guide that was loaded in advance becomes today's. */
function switchToNewDay(): void {
  if (!isGuideOld()) return
  const types = offeredTypes()
  for (const type of types) {
    const { today, tomorrow } = SLOTS[type]
    const day = dayOf('today')
    const names = [...(loadedFileNames(tomorrow, day) ?? [])]
    if (names.length === 0) continue
    createLoadGuard(today).noteWritten()
    updateList(type, today, day, keepShownPrograms(listIn(tomorrow), listIn(today)), names, true)
    setList(tomorrow, [])
    if (type === types[0]) epgStore.setState({ epgLoadedDate: guideDayKey() })
  }
}

/** Keeps the programme that ended at midnight, because the clock of open pages is slightly behind. */
const keepShownPrograms = (guide: readonly EpgChannel[], before: readonly EpgChannel[]): EpgChannel[] =>
  guide.map(row => {
    const shown = programOnAir(guideOfChannel(before, row.i ?? '')?.epg, jitteredNow())
    return shown && !programOnAir(row.epg, jitteredNow()) ? { ...row, epg: [shown, ...(row.epg ?? [])] } : row
  })

let currentLoad: { isSameSession: () => boolean; result: Promise<boolean> } | undefined

/** Loads what is missing of today's guide. */
export async function refreshTodaysGuide(): Promise<boolean> {
  switchToNewDay()
  return isGuideComplete() || loadToday(true)
}

/** Loads today's guide, but not the lists of channels and stations: the catalogue includes them. */
export function loadGuideWithCatalogue(isMissingOnly: boolean): Promise<boolean> {
  lineupDay = guideDayKey()
  return loadToday(isMissingOnly)
}

/** Simultaneous callers share the load, unless the account has changed. */
function loadToday(isMissingOnly: boolean): Promise<boolean> {
  if (currentLoad?.isSameSession()) return currentLoad.result
  const today = guideDayKey()
  const isSameSession = createSessionGuard()
  const result = loadGuides('today', isMissingOnly)
    .then(isComplete => {
      if (isComplete && isSameSession()) epgStore.setState({ epgLoadedDate: today })
      return isComplete
    })
    .finally(() => {
      if (currentLoad === load) currentLoad = undefined
    })
  const load = { isSameSession, result }
  currentLoad = load
  return result
}

/** The day for which `loadGuides` doesn't load the lists of channels and stations again. */
let lineupDay = ''

async function loadGuides(when: 'today' | 'tomorrow', isMissingOnly = true): Promise<boolean> {
  const day = dayOf(when)
  const types = offeredTypes()
  const [results] = await Promise.all([
    Promise.all(types.map(type => loadDay(type, when, day, isMissingOnly))),
    lineupDay !== guideDayKey(day) && loadLineup(types, guideDayKey(day)),
  ])
  return results.every(Boolean)
}

async function loadLineup(types: EpgType[], day: string): Promise<void> {
  const results = await Promise.all(types.map(type => fetchContentBundles({ type: MENUS[type] })))
  if (results.every(Boolean)) lineupDay = day
}

const HOUR_MS = 3_600_000
/**
 * Random delays, so that devices don't send their requests at the same time: how long before midnight the next day's
 * guide is loaded, and how long after midnight a missing one.
 */
const LEAD_TIME_MS = jitter(3 * HOUR_MS)
const MIDNIGHT_DELAY_MS = jitter(VISIBLE_CONTENT_JITTER_MS)
const RETRY_MS = { first: 30_000, longest: HOUR_MS / 2 }

/** The attempts to load the guide of today and of tomorrow. */
const attempts = {
  today: { day: '', failures: 0, at: 0, delay: 0 },
  tomorrow: { day: '', failures: 0, at: 0, delay: 0 },
}

/** For callers that repeat automatically: after a failure, the next load is delayed. */
export async function refreshTodaysGuideWhenDue(): Promise<boolean> {
  if (currentLoad) return currentLoad.result
  switchToNewDay()
  const { from, to } = boundsOfDay(serviceTimeMs())
  if (!isGuideComplete()) await loadWhenDue('today', from * 1000 + MIDNIGHT_DELAY_MS, refreshTodaysGuide)
  else if (lacksFiles('tomorrow')) void loadWhenDue('tomorrow', to * 1000 - LEAD_TIME_MS, () => loadGuides('tomorrow'))
  return !isGuideOld()
}

/** Keeps the guide up to date. Returns a function that stops the refresh. */
export function startGuideRefresh(): () => void {
  const stops = [onMinute(switchToNewDay), onJitteredMinute(() => void refreshTodaysGuideWhenDue())]
  return () => {
    for (const stop of stops) stop()
  }
}

async function loadWhenDue(when: keyof typeof attempts, first: number, load: () => Promise<unknown>): Promise<void> {
  const now = serviceTimeMs()
  const day = guideDayKey(dayOf(when))
  const { failures, at, delay } = attempts[when].day === day ? attempts[when] : { failures: 0, at: 0, delay: 0 }
  if (now < first || (at <= now && now < at + delay)) return
  attempts[when] = { day, failures: failures + 1, at: now, delay: backoffDelay(failures, RETRY_MS) }
  await load()
}

/** Loads the guide of the day that is `days` after today into `epgTvExtra` of the store. */
export async function getEpgDataOtherDate(days: number): Promise<boolean> {
  if (!checkIfAccessToContent('Channels')) return true
  return loadDay('channels', 'other', dayjs(serviceTimeMs()).add(days, 'day').toDate())
}
