// The podcast episode that a details page shows. It isn't read from the navigation state: that follows what plays, and
// the sound may move on to another episode while the page is open.
import { createContext, useContext } from 'react'
import type { PodcastEpisode } from '../../content/adapters/audio/podcastAdapter'
import type { ContentItem } from '../../schemas/contentItem'

export type PageEpisode = { show: ContentItem; episode: PodcastEpisode; episodeIndex: number }

export const PageEpisodeContext = createContext<PageEpisode | undefined>(undefined)

/** Nothing on the page of any other title. */
export const usePageEpisode = () => useContext(PageEpisodeContext)
