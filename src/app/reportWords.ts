// The words for content in consumption reports, written as the reporting service knows them.
export const ContentType = {
  CHANNEL: 'Channel',
  MOVIE: 'Movie',
  RADIO: 'Radio',
  CAM: 'Cam',
  EPISODE: 'Episode',
  POD: 'Pod',
  SONG: 'Song',
  LESSON: 'Lesson',
  CATCHUPTV: 'CachtupTV',
  RECORDINGS: 'Recordings',
} as const

export const MainType = {
  CHANNEL: 'Channels',
  MOVIE: 'Movies',
  RADIO: 'Radio',
  CAM: 'Cams',
  SERIES: 'Series',
  COURSE: 'Course',
  PODCAST: 'Podcast',
  MUSIC: 'Music',
  CATCHUPTV: 'CatchupTV',
  RECORDINGS: 'Recordings',
  SHORTS: 'Shorts',
  VERTICALS: 'Verticals',
} as const
