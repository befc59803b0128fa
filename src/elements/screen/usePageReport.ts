// Reports to the operator how long a page was in front.

import { useCallback } from 'react'
import { CONTENT_TYPE_CONFIG, CONTENT_TYPES } from '../../base/app/items/contentTypes'
import { useFocusEffect } from '../../base/app/routes/page'
import type { ContentTypeName } from '../../base/schemas/contentItem'
import { afterFrame } from '../../kit/focus/frame'
import { measureDwellTime } from '../../services/diagnostics/reports/measureDwellTime'
import { Reporting } from '../../services/diagnostics/reports/Reporting'
import { PageType } from '../../services/diagnostics/reports/reportTypes'

/** Names of a type's list and details page in usage reports. */
const PAGES: Record<ContentTypeName, readonly [list?: PageType, details?: PageType]> = {
  Movies: [PageType.MOVIES, PageType.MOVIE_DETAILS],
  Series: [PageType.SERIES, PageType.SERIES_DETAILS],
  Channels: [PageType.CHANNELS, PageType.TVGUIDE],
  Radios: [PageType.RADIO],
  Cams: [PageType.CAMS],
  Podcasts: [PageType.PODCASTS, PageType.PODCAST_DETAILS],
  Albums: [undefined, PageType.MUSIC_DETAILS],
  Shorts: [PageType.SHORTS],
  Verticals: [],
  Courses: [PageType.COURSES, PageType.COURSE_DETAILS],
  Games: [],
  RSSFeeds: [],
  Audiobooks: [PageType.AUDIOBOOKS, PageType.AUDIOBOOK],
  Playlists: [],
  Recordings: [PageType.RECORDINGS, PageType.RECORDINGS],
}

/** Page types in usage reports, by the type of the descriptor's screen. */
const PAGE_TYPES = new Map<string | undefined, PageType | undefined>([
  ...CONTENT_TYPES.flatMap(type => {
    const { listRoute, detailsRoute, detailsScreen } = CONTENT_TYPE_CONFIG[type]
    const [list, details] = PAGES[type]
    const rows: [string | undefined, PageType | undefined][] = [
      [detailsRoute, details],
      [detailsScreen, details],
      [listRoute, list],
    ]
    return rows
  }),
  ['Home', PageType.HOME],
  ['TV Guide', PageType.TVGUIDE],
  ['Season', PageType.SERIES_DETAILS],
  ['Albums', PageType.MUSIC],
  ['Search', PageType.SEARCH],
  ['Favorites', PageType.FAVORITES],
  ['Watchlist', PageType.WATCHLIST],
  ['Rentals', PageType.RENTALS],
  ['Purchases', PageType.PURCHASES],
  ['Downloads', PageType.DOWNLOADS],
  ['Audiobook_Player', PageType.AUDIOBOOK_PLAYER],
])

/** Reports a page that shows a screen of the descriptor. */
export function usePageReport(screen?: { type?: string; content?: readonly unknown[] }): void {
  usePageTypeReport((screen?.content?.length && PAGE_TYPES.get(screen.type)) || '')
}

/** Visits that are shorter than `minSeconds` aren't reported. */
export function usePageTypeReport(pageType: string, minSeconds = Number.NEGATIVE_INFINITY): void {
  useFocusEffect(
    useCallback(
      () =>
        measureDwellTime((duration, isClosing) => {
          if (duration < minSeconds) return
          const send = () => Reporting.sendReport('page', { pageType, duration })
          // The report must not delay the page that is opening.
          if (isClosing) send()
          else afterFrame(send)
        }),
      [pageType, minSeconds],
    ),
  )
}
