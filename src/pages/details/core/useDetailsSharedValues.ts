// Loads the title of a details page, and writes it to the navigation state.
import { useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import { findContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { showUnavailableToast } from '../../../base/app/items/showUnavailableToast'
import { Navigation } from '../../../base/app/routes/navigation'
import { useIsCovered, useRoute } from '../../../base/app/routes/page'
import { onRetryTrigger } from '../../../base/app/routes/retryTriggers'
import { ScreenNames as S } from '../../../base/app/routes/screenNames'
import { usePageState } from '../../../base/app/routes/usePageState'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { offerRemoval } from '../../../elements/downloads/offerRemoval'
import { useProgressStyles } from '../../../kit/styles/elementStyles'
import { useNetworkContext } from '../../../services/content/connection/network'
import { hasNoProfile, leaveDetails } from '../../../services/details/leaveDetails'
import { loadTitle, type TitleLoadResult, titleRequest } from '../../../services/details/loadTitle'
import { applyTitleToNavState } from '../../../services/details/titleNavState'
import { setRecommendations } from '../../../services/profiles/recommendationCounts'

export function useDetailsSharedValues(contentId: string | undefined, screenName: string) {
  const result = useLoadResult(contentId, screenName)
  const title = typeof result === 'object' ? result : undefined

  // A covered page neither writes the navigation state nor navigates: both could disturb the page on top of it.
  const isCovered = useIsCovered()
  useLayoutEffect(() => {
    if (title && !isCovered) applyTitleToNavState(screenName, title)
  }, [title, isCovered, screenName])

  useEffect(() => {
    if (isCovered) return
    if (result === 'hidden' && contentId) void offerRemoval(contentId)
    if (result === 'hidden' || (FAILURES.has(result) && hasNoProfile())) {
      if (result === 'hidden' || result === 'gone') showUnavailableToast()
      leaveDetails()
    } else if (result === 'no-episode') Navigation.replace(S.Podcast, { contentId })
  }, [result, isCovered, contentId])

  // The catalogue's entry of the title, which knows whether the subscription includes it.
  const originalItem = useContentStore(() =>
    contentId ? findContentAdapter(screenName)?.getFlatList().get(contentId) : undefined,
  )
  const progressStyle = useDetailsProgressStyle(screenName)
  return { title, failure: FAILURES.get(result), originalItem, progressStyle }
}

/** Text keys of the messages on a page whose title couldn't be loaded. */
const FAILURES = new Map<unknown, string>([
  ['missing', 'error_network'],
  ['outage', 'error_outage'],
  ['gone', 'title_unavailable'],
])

// Loads the title again when `connected` changes. A failed load doesn't replace a title that the page already shows.
function useLoadResult(contentId: string | undefined, screenName: string) {
  const { connected } = useNetworkContext()
  const route = useRoute()
  const [request] = usePageState(() =>
    hasContentAdapter(screenName) && contentId ? titleRequest(contentId, screenName, route) : undefined,
  )
  const [result, setResult] = useState<TitleLoadResult>()
  const isCovered = useIsCovered()

  // The genres are counted for recommendations at most once per opened page.
  const [isCounted] = usePageState(() => ({ current: false }), 'counted')
  const handleResult = useEffectEvent((loaded: TitleLoadResult) => {
    const isUnknown = loaded === 'missing' || loaded === 'outage'
    if (isUnknown ? result : loaded === 'gone' && typeof result === 'object') return
    if (typeof loaded === 'object') {
      // The navigation state is written before the result is set, because the rows read it on their first render.
      if (!isCovered) applyTitleToNavState(screenName, loaded)
      if (connected && !isCounted.current && !loaded.channel && !loaded.podcast) {
        isCounted.current = true
        void setRecommendations(loaded.data.genres)
      }
    }
    setResult(loaded)
  })

  // A page that shows a failure loads again even if `connected` doesn't change.
  const [attempt, setAttempt] = useState(0)
  const hasFailed = FAILURES.has(result)
  useEffect(() => (hasFailed ? onRetryTrigger(() => setAttempt(count => count + 1)) : undefined), [hasFailed])

  // biome-ignore lint/correctness/useExhaustiveDependencies: each attempt loads again
  useEffect(() => {
    if (!request) return handleResult('missing')
    let isCurrent = true
    void loadTitle(request).then(loaded => isCurrent && handleResult(loaded))
    return () => {
      isCurrent = false
    }
  }, [request, connected, attempt])

  return result
}

/** The screens whose "details_top" element may override the progress bar's style. */
const PROGRESS_SCREENS: Readonly<Record<string, string>> = {
  [S.Movie]: 'Movie Details',
  [S.Course]: 'Course Details',
  [S.Short]: 'Short Details',
  [S.Recording]: 'Recording Details',
  [S.Seasons]: 'Seasons Details',
}

function useDetailsProgressStyle(screenName: string) {
  const overrides = useAppStore(({ application }) => {
    const type = PROGRESS_SCREENS[screenName]
    const screen = type ? application.screens?.find(one => one.type === type) : undefined
    return screen?.hero?.[0]?.details_top?.override?.progress
  })
  return useProgressStyles({ overrides })
}
