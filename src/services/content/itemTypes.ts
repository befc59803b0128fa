// Type guards for the content types of catalogue items.
import type { ContentItem, ContentItemOf, ContentTypeName } from '../../base/schemas/contentItem'

const isOfType =
  <Name extends ContentTypeName>(name: Name) =>
  (item: Partial<Pick<ContentItem, '_contentType'>>): item is ContentItemOf<Name> =>
    item._contentType === name

export const isChannelData = isOfType('Channels')
export const isCamData = isOfType('Cams')
export const isMovieData = isOfType('Movies')
export const isSeriesData = isOfType('Series')
export const isCourseData = isOfType('Courses')
export const isRadioData = isOfType('Radios')
export const isPodcastData = isOfType('Podcasts')
export const isMusicData = isOfType('Albums')
export const isShortsData = isOfType('Shorts')
export const isVerticalsData = isOfType('Verticals')
export const isGamesData = isOfType('Games')
export const isFeedData = isOfType('RSSFeeds')
export const isAudiobookData = isOfType('Audiobooks')
export const isPlaylistsData = isOfType('Playlists')
