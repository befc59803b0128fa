// Fills the elements of one screen for one viewer, as often as it is asked to. Elements show as their answers come, so
// one slow answer keeps nothing else away.
import { OFFLINE_FALLBACK_MS, REQUEST_TIMEOUT_MS } from '../../app/constants'
import { isHandheld } from '../../app/device/platform'
import { ScreenNames } from '../../app/routes/screenNames'
import { fetchPromotion, isAd, isFetchedPromotion } from '../../commerce/service/promotions'
import { onListsLoadedLate } from '../../content/catalogue/listFile'
import type { ScreenElementEntry } from '../../schemas/descriptor'
import {
  type ElementEntries,
  type ElementEntry,
  type ScreenElement,
  toScreenElement,
} from '../../schemas/descriptor/elements'
import {
  isFilledRailKey,
  isOperatorListSource,
  isSavedListScreen,
  isSavedListSource,
  RailTypesToFilter,
} from '../railElements'
import { hasContentToShow, isElementAllowed, sortElements, type VisibilityContext } from './elementVisibility'
import { PENDING_ENTRIES } from './entries'
import { type RailPageContext, resolveRail } from './resolveRail'

/** For so long an element waits for those above it: answers that come close together build the page from the top. */
export const IN_ORDER_TIMEOUT_MS = 400

/** `hasResolved`: no element waits for its first answer any more. A promotion may still come. */
export type LoadedScreen = { filteredElements: readonly ScreenElementEntry[]; hasResolved: boolean }

/**
 * `visit`: another number each time that the viewer comes back to the page. `occasion`: another record for whatever may
 * have changed what the rails hold.
 */
type Page = VisibilityContext & RailPageContext & { visit: number; occasion?: object }
type Answer = { data?: unknown; dynamicTitle?: string }
/** An element with the last answer that it got. */
type Answered = ScreenElement & { entry: ScreenElementEntry; answer: Answer }

const SUBSCRIBER_MESSAGE: ScreenElementEntry = { subscriber_message: {} }

export class ScreenLoader {
  // The descriptor is everybody's, so answers are never written into it.
  #answered = new WeakMap<ScreenElementEntry, Answered>()
  #answeredOn = new WeakMap<ScreenElementEntry, object | undefined>()
  #isShowing = false
  /** The one for which the ads were answered. */
  #adsVisit = 0

  /**
   * Asks for everything anew, or on the same occasion only for what has no answer yet: a rail whose time has come. What was
   * answered before shows meanwhile. Returns what ends this round.
   */
  start(entries: ElementEntries, page: Page, show: (filled: LoadedScreen) => void): () => void {
    const elements = withMessage(entries, page).flatMap(entry => {
      // An entry may name a kind and carry no record.
      const element = Object.values(entry ?? {})[0] ? toScreenElement(entry) : undefined
      return entry && element && isElementAllowed(element, page) ? { entry, element } : []
    })
    const waiting = new Map<ScreenElementEntry, ScreenElement>()
    const standIns = new Map<ScreenElementEntry, Answered>()
    const wasShowing = this.#isShowing
    let isPatient = true
    let isEmpty = true
    const begin = Date.now()
    let hasFailed = false
    const isSameVisit = this.#adsVisit === page.visit

    // Promotions keep nobody waiting. At the top of a page they have that moment too, or they would push it down.
    const firstOther = elements.findIndex(({ element }) => !isFetchedPromotion(element.kind))
    const isAtTop = (at: number) => firstOther < 0 || at < firstOther

    const tell = () => {
      const known = elements.map(({ entry }) => this.#answered.get(entry))
      const gap = known.findIndex(
        (element, at) => !element && ((isPatient && isAtTop(at)) || !isFetchedPromotion(elements[at]!.element.kind)),
      )
      // A page that shows already stays as it is for that moment, instead of shrinking to its top.
      if (isPatient && gap >= 0 && wasShowing) return
      const inPlace = isHandheld() ? elements.map(({ entry }, at) => known[at] ?? standIns.get(entry)) : known
      const shown = (isPatient && gap >= 0 ? known.slice(0, gap) : inPlace).filter(
        (element): element is Answered => element !== undefined && hasContentToShow(element, page.screenName),
      )
      this.#isShowing = shown.length > 0
      isEmpty = !shown.some(isFilledOperatorRail)
      const mayFill = isEmpty && hasFailed && Date.now() - begin < OFFLINE_FALLBACK_MS
      const filteredElements = sortElements(shown, page.screenName).map(({ entry }) => entry)
      show({ filteredElements, hasResolved: gap < 0 && !mayFill })
    }
    const receive = (entry: ScreenElementEntry, answer: Answer | undefined) => {
      const element = waiting.get(entry)
      if (!element) return
      waiting.delete(entry)
      if (isAd(element.kind)) this.#adsVisit = page.visit
      if (answer) this.#answeredOn.set(entry, page.occasion)
      else hasFailed = true
      // After a failure a rail keeps what it had, or else is empty. Some sources know nothing without a connection.
      const isSilent = !answer || (!answer.data && isFilledRailKey(element.kind))
      this.#note(entry, element, (isSilent && this.#answered.get(entry)?.answer) || answer || failureOf(element))
      tell()
    }

    const askFor = (entry: ScreenElementEntry, element: ScreenElement) => {
      if (isSameVisit && isAd(element.kind) && this.#answered.get(entry)?.answer.data) return
      const request = ask(element, page)
      if (!request) this.#note(entry, element, {})
      else {
        waiting.set(entry, element)
        if (keepsItsPlace(element, page)) standIns.set(entry, answeredBy(element, { data: PENDING_ENTRIES }))
      }
      request?.then(
        answer => receive(entry, answer),
        () => receive(entry, undefined),
      )
    }
    for (const { entry, element } of elements) {
      if (!page.occasion || this.#answeredOn.get(entry) !== page.occasion) askFor(entry, element)
    }
    // A hiccup of the service leaves no page empty, and isn't told at once.
    const silence = setTimeout(tell, OFFLINE_FALLBACK_MS)
    const stopListening = onListsLoadedLate(() => {
      if (isEmpty) for (const { entry, element } of elements) if (isFilledRailKey(element.kind)) askFor(entry, element)
    })
    const patience = setTimeout(() => {
      isPatient = false
      tell()
    }, IN_ORDER_TIMEOUT_MS)
    // Late answers still fill a page that would be empty.
    const limit = setInterval(() => {
      if (!isEmpty) for (const entry of [...waiting.keys()]) receive(entry, undefined)
      if (waiting.size === 0) clearInterval(limit)
    }, REQUEST_TIMEOUT_MS)

    tell()
    return () => {
      waiting.clear()
      stopListening()
      clearTimeout(silence)
      clearTimeout(patience)
      clearInterval(limit)
    }
  }

  /** The same answer as before leaves the element the same object, so that nothing of it is drawn anew. */
  #note(source: ScreenElementEntry, element: ScreenElement, answer: Answer): void {
    const before = this.#answered.get(source)?.answer
    if (before && before.dynamicTitle === answer.dynamicTitle && isSameData(before.data, answer.data)) return
    this.#answered.set(source, answeredBy(element, answer))
  }
}

function answeredBy({ kind, styling: own }: ScreenElement, answer: Answer): Answered {
  const styling = { ...own, ...answer } as ScreenElement['styling']
  return { kind, styling, answer, entry: { [kind]: styling } }
}

/** The viewer's own titles, and what is like them, don't make up for all that the operator shows. */
const isFilledOperatorRail = ({ kind, styling }: Answered) =>
  isFilledRailKey(kind) && isOperatorListSource(styling.content?.type) && Boolean(styling.data?.length)

/**
 * Under a finger nothing holds the page still, so a rail that comes late has its room already. Where empty rails are
 * moved to the end, that place isn't known yet.
 */
const keepsItsPlace = ({ kind }: ScreenElement, { screenName }: Page) =>
  isFilledRailKey(kind) && kind !== 'grid_list_rails' && !isSavedListScreen(screenName)

/** A page shows the operator's message once. Home has a place for it behind its first element, if it names none. */
function withMessage(entries: ElementEntries, { screenName, isReview }: Page): ElementEntries {
  const place = entries.findIndex(isMessage)
  if (place >= 0) return entries.filter((entry, at) => at === place || !isMessage(entry))
  if (screenName !== ScreenNames.Home || isReview) return entries
  return [...entries.slice(0, 1), SUBSCRIBER_MESSAGE, ...entries.slice(1)]
}

const isMessage = (entry: ElementEntry) => toScreenElement(entry)?.kind === 'subscriber_message'

/** Nothing for an element that needs no answer. */
function ask({ kind, styling }: ScreenElement, page: Page): Promise<Answer> | undefined {
  const promotion = fetchPromotion(kind, page.screenName, styling)
  if (promotion) return promotion.then(data => ({ data }))
  if (!isFilledRailKey(kind)) return undefined
  const fillsItself = isSavedListSource(styling.content?.type) && !showsSavedLists(page.screenName)
  return fillsItself ? undefined : resolveRail(RailTypesToFilter[kind] ?? '', styling, page)
}

const showsSavedLists = (screenName: string) =>
  screenName === ScreenNames.Home || screenName === ScreenNames.Library || isSavedListScreen(screenName)

const failureOf = ({ kind }: ScreenElement): Answer => (isFilledRailKey(kind) ? { data: [] } : {})

function isSameData(before: unknown, now: unknown): boolean {
  if (!Array.isArray(before) || !Array.isArray(now)) return JSON.stringify(before) === JSON.stringify(now)
  // Most items keep their identity. Those that are put together for a rail are compared by what they say.
  const isSame = (item: unknown, at: number) => item === now[at] || JSON.stringify(item) === JSON.stringify(now[at])
  return before.length === now.length && before.every(isSame)
}
