// Tells the operator how long each screen of the descriptor was in front.

import { useCallback } from 'react'
import { useFocusEffect } from '../app/routes/page'
import { measureStay } from '../diagnostics/service/reports/measureStay'
import { PageType } from '../diagnostics/service/reports/names'
import { Reporting } from '../diagnostics/service/reports/Reporting'
import { afterFrame } from '../focus/frame'

/** By the type of the descriptor's screen. */
const PAGE_TYPES: Readonly<Record<string, PageType>> = {
  Home: PageType.HOME,
  Cams: PageType.CAMS,
  Channels: PageType.CHANNELS,
  Radio: PageType.RADIO,
  'TV Guide': PageType.TVGUIDE,
  Program: PageType.TVGUIDE,
  'Program Details': PageType.TVGUIDE,
  Recording: PageType.RECORDINGS,
  'Recording Details': PageType.RECORDINGS,
  Recordings: PageType.RECORDINGS,
  Movies: PageType.MOVIES,
  Movie: PageType.MOVIE_DETAILS,
  'Movie Details': PageType.MOVIE_DETAILS,
  Shorts: PageType.SHORTS,
  Series: PageType.SERIES,
  Season: PageType.SERIES_DETAILS,
  Seasons: PageType.SERIES_DETAILS,
  Courses: PageType.COURSES,
  Course: PageType.COURSE_DETAILS,
  'Course Details': PageType.COURSE_DETAILS,
  Podcasts: PageType.PODCASTS,
  Podcast: PageType.PODCAST_DETAILS,
  'Podcast Details': PageType.PODCAST_DETAILS,
  Albums: PageType.MUSIC,
  Album: PageType.MUSIC_DETAILS,
  'Music Details': PageType.MUSIC_DETAILS,
  Search: PageType.SEARCH,
  Favorites: PageType.FAVORITES,
  Watchlist: PageType.WATCHLIST,
  Rentals: PageType.RENTALS,
  Purchases: PageType.PURCHASES,
  Downloads: PageType.DOWNLOADS,
  Audiobooks: PageType.AUDIOBOOKS,
  Audiobook: PageType.AUDIOBOOK,
  'Audiobook Details': PageType.AUDIOBOOK,
  Audiobook_Player: PageType.AUDIOBOOK_PLAYER,
}

/** A screen without content has no name in reports. */
export function usePageReport(screen?: { type?: string; content?: readonly unknown[] }): void {
  usePageTypeReport((screen?.content?.length && PAGE_TYPES[screen.type ?? '']) || '')
}

/** For pages that the descriptor has no screen for. A stay shorter than `minSeconds` isn't told. */
export function usePageTypeReport(pageType: string, minSeconds = Number.NEGATIVE_INFINITY): void {
  useFocusEffect(
    useCallback(
      () =>
        measureStay((duration, isClosing) => {
          if (duration < minSeconds) return
          const send = () => Reporting.sendReport('page', { pageType, duration })
          // The page that opens meanwhile shows first.
          if (isClosing) send()
          else afterFrame(send)
        }),
      [pageType, minSeconds],
    ),
  )
}
