// The podcast episode that a details page shows. The page keeps its own episode, because playback may move on to
// another one in the navigation state while the page is open.
import { createContext, useContext } from 'react'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { PodcastEpisode } from '../content/adapters/audio/podcastAdapter'

export type PageEpisode = { show: ContentItem; episode: PodcastEpisode; episodeIndex: number }

export const PageEpisodeContext = createContext<PageEpisode | undefined>(undefined)

/** Undefined on the pages of other titles. */
export const usePageEpisode = () => useContext(PageEpisodeContext)
