// Loads the data of a screen's elements for one viewer.
import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import { OFFLINE_FALLBACK_MS, REQUEST_TIMEOUT_MS } from '../../../base/app/constants'
import { isHandheld } from '../../../base/app/device/platform'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import type { ScreenElement } from '../../../base/schemas/descriptor/elements'
import { fetchPromotion, isAd, needsPromotionData } from '../../../services/commerce/promotions'
import { onListsLoadedLate } from '../../../services/content/catalogue/listFile'
import {
  isLoadedByPage,
  isOperatorListSource,
  isSavedListScreen,
  isSavedListSource,
  RailTypesToFilter,
} from '../elements'
import { hasContentToShow, isElementAllowed, sortElements, type VisibilityContext } from './elementVisibility'
import { PENDING_ENTRIES } from './entries'
import { type RailPageContext, resolveRail } from './resolveRail'

/** How long an element waits for those above it. */
export const IN_ORDER_TIMEOUT_MS = 400

/** `hasResolved`: the page has loaded, though promotions may still arrive. */
export type LoadedScreen = { filteredElements: readonly ScreenElement[]; hasResolved: boolean }

/** With a new object as `dataVersion`, the rails load again. */
type Page = VisibilityContext & RailPageContext & { visit: number; dataVersion?: object }
type ElementResponse = { data?: unknown; dynamicTitle?: string }
type LoadedElement = ScreenElement & { response: ElementResponse }

const SUBSCRIBER_MESSAGE: ScreenElement = { kind: 'subscriber_message', styling: {} }

export class ScreenLoader {
  // The responses are stored here, because they must not be written into the descriptor, which the viewers share.
  #loaded = new WeakMap<ScreenElement, LoadedElement>()
  #loadedFor = new WeakMap<ScreenElement, object | undefined>()
  #isShowing = false
  #adsVisit = 0

  /** Returns a function that stops loading. */
  start(screen: readonly ScreenElement[], page: Page, show: (filled: LoadedScreen) => void): () => void {
    const elements = withMessage(screen, page).filter(element => isElementAllowed(element, page))
    const pending = new Set<ScreenElement>()
    const placeholders = new Map<ScreenElement, LoadedElement>()
    const wasShowing = this.#isShowing
    let keepsOrder = true
    let isEmpty = true
    const startedAt = awakeTimeMs()
    let hasFailed = false
    const isSameVisit = this.#adsVisit === page.visit

    // Elements wait for promotions only at the top of the page, where a late one would push down the whole page.
    const firstOther = elements.findIndex(({ kind }) => !needsPromotionData(kind))
    const isAtTop = (index: number) => firstOther < 0 || index < firstOther

    const update = () => {
      const known = elements.map(element => this.#loaded.get(element))
      const firstMissing = known.findIndex(
        (element, index) => !element && ((keepsOrder && isAtTop(index)) || !needsPromotionData(elements[index]!.kind)),
      )
      // A page that is already visible must not shrink to the elements above the first missing one.
      if (keepsOrder && firstMissing >= 0 && wasShowing) return
      const withPlaceholders = isHandheld()
        ? elements.map((element, index) => known[index] ?? placeholders.get(element))
        : known
      const shown = (keepsOrder && firstMissing >= 0 ? known.slice(0, firstMissing) : withPlaceholders).filter(
        (element): element is LoadedElement => element !== undefined && hasContentToShow(element, page.screenName),
      )
      this.#isShowing = shown.length > 0
      isEmpty = !shown.some(isFilledOperatorRail)
      const mayStillFill = isEmpty && hasFailed && awakeTimeMs() - startedAt < OFFLINE_FALLBACK_MS
      show({ filteredElements: sortElements(shown, page.screenName), hasResolved: firstMissing < 0 && !mayStillFill })
    }
    const receive = (element: ScreenElement, response: ElementResponse | undefined) => {
      if (!pending.delete(element)) return
      if (isAd(element.kind)) this.#adsVisit = page.visit
      if (response) this.#loadedFor.set(element, page.dataVersion)
      else hasFailed = true
      // A rail that gets no data keeps its earlier response, because some sources respond without data if there is no
      // connection.
      const hasNoData = !response || (!response.data && isLoadedByPage(element.kind))
      this.#store(element, (hasNoData && this.#loaded.get(element)?.response) || response || failureOf(element))
      update()
    }

    const load = (element: ScreenElement) => {
      if (isSameVisit && isAd(element.kind) && this.#loaded.get(element)?.response.data) return
      const request = fetchElement(element, page)
      if (!request) this.#store(element, {})
      else {
        pending.add(element)
        if (reservesSpace(element, page)) placeholders.set(element, withResponse(element, { data: PENDING_ENTRIES }))
      }
      request?.then(
        response => receive(element, response),
        () => receive(element, undefined),
      )
    }
    for (const element of elements) {
      if (!page.dataVersion || this.#loadedFor.get(element) !== page.dataVersion) load(element)
    }
    // After a failure, an empty page counts as loading up to this timeout.
    const recoveryTimeout = setTimeout(update, OFFLINE_FALLBACK_MS)
    const stopListening = onListsLoadedLate(() => {
      if (isEmpty) for (const element of elements) if (isLoadedByPage(element.kind)) load(element)
    })
    const orderTimeout = setTimeout(() => {
      keepsOrder = false
      update()
    }, IN_ORDER_TIMEOUT_MS)
    // Elements that are still pending after this interval count as failed, unless the page is empty.
    const failureInterval = setInterval(() => {
      if (!isEmpty) for (const element of [...pending]) receive(element, undefined)
      if (pending.size === 0) clearInterval(failureInterval)
    }, REQUEST_TIMEOUT_MS)

    update()
    return () => {
      pending.clear()
      stopListening()
      clearTimeout(recoveryTimeout)
      clearTimeout(orderTimeout)
      clearInterval(failureInterval)
    }
  }

  /** An unchanged response keeps the element's object. */
  #store(element: ScreenElement, response: ElementResponse): void {
    const before = this.#loaded.get(element)?.response
    if (before && before.dynamicTitle === response.dynamicTitle && isSameData(before.data, response.data)) return
    this.#loaded.set(element, withResponse(element, response))
  }
}

const withResponse = ({ kind, styling }: ScreenElement, response: ElementResponse): LoadedElement => ({
  kind,
  styling: { ...styling, ...response } as ScreenElement['styling'],
  response,
})

/** A page without a filled rail of the operator counts as empty, even if it has the viewer's own lists. */
const isFilledOperatorRail = ({ kind, styling }: LoadedElement) =>
  isLoadedByPage(kind) && isOperatorListSource(styling.content?.type) && Boolean(styling.data?.length)

/** No space is reserved on the pages of favourites and the watchlist, which move empty rails to the end. */
const reservesSpace = ({ kind }: ScreenElement, { screenName }: Page) =>
  isLoadedByPage(kind) && kind !== 'grid_list_rails' && !isSavedListScreen(screenName)

/** A page shows the operator's message only once, even if the descriptor contains several. */
function withMessage(elements: readonly ScreenElement[], { screenName, isReview }: Page): readonly ScreenElement[] {
  const message = elements.find(isMessage)
  if (message) return elements.filter(element => element === message || !isMessage(element))
  if (screenName !== ScreenNames.Home || isReview) return elements
  return [...elements.slice(0, 1), SUBSCRIBER_MESSAGE, ...elements.slice(1)]
}

const isMessage = ({ kind }: ScreenElement) => kind === SUBSCRIBER_MESSAGE.kind

/** Returns undefined for an element whose data isn't loaded by the page. */
function fetchElement({ kind, styling }: ScreenElement, page: Page): Promise<ElementResponse> | undefined {
  const promotion = fetchPromotion(kind, page.screenName, styling)
  if (promotion) return promotion.then(data => ({ data }))
  if (!isLoadedByPage(kind)) return undefined
  const fillsItself = isSavedListSource(styling.content?.type) && !showsSavedLists(page.screenName)
  return fillsItself ? undefined : resolveRail(RailTypesToFilter[kind] ?? '', styling, page)
}

const showsSavedLists = (screenName: string) =>
  screenName === ScreenNames.Home || screenName === ScreenNames.Library || isSavedListScreen(screenName)

const failureOf = ({ kind }: ScreenElement): ElementResponse => (isLoadedByPage(kind) ? { data: [] } : {})

function isSameData(before: unknown, now: unknown): boolean {
  if (!Array.isArray(before) || !Array.isArray(now)) return JSON.stringify(before) === JSON.stringify(now)
  // Items that are assembled for a rail are new objects, so their content is compared.
  const isSame = (item: unknown, index: number) =>
    item === now[index] || JSON.stringify(item) === JSON.stringify(now[index])
  return before.length === now.length && before.every(isSame)
}
