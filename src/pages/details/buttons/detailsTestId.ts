const TYPE_WORDS: Readonly<Record<string, string>> = {
  Movie: 'movies',
  Seasons: 'series',
  Course: 'courses',
  Podcast: 'podcasts',
  Channel_Player: 'channels',
  Short: 'shorts',
  Album: 'music',
  Albums: 'music',
  Program: 'programs',
  Recording: 'recordings',
}

type Named = { name?: string } | undefined

/** The test id of a details page, such as "details_movies_evening_news_part_2". */
export function detailsTestId(type: string | undefined = '', data?: Named, channel?: Named): string {
  const title = (data?.name || channel?.name || '').toLowerCase().match(/[a-z0-9]+/g) ?? []
  return `details_${TYPE_WORDS[type] ?? type.toLowerCase()}_${title.join('_')}`
}
