// Writes a page's title into the navigation state of its type, which the pages of that type share.
import { getContentAdapter } from '../../base/app/items/contentAdapters'
import { ScreenNames as S } from '../../base/app/routes/screenNames'
import { continueWatchingCourse, continueWatchingEpisode } from '../content/playback/continueWatching'
import type { DetailsItem } from './detailsItem'
import type { LoadedTitle } from './loadTitle'

export function applyTitleToNavState(screenName: string, { data, channel, guide, podcast }: LoadedTitle): void {
  const adapter = getContentAdapter(screenName)
  const program = data.program ?? null
  if (podcast) {
    const { show, episode, episodeIndex } = podcast
    adapter.setNavState({ item: show, subItems: show.episodes ?? [], subItem: episode, subItemIndex: episodeIndex })
  } else if (screenName === S.Recording) adapter.setNavState({ channel, program, programIndex: 0 })
  else if (screenName === S.Program) adapter.setNavState({ item: channel ?? data, program, ...guide })
  // If the state already holds the same object, the selected season, episode or lesson stays selected.
  else if (adapter.getNavState().item !== data) adapter.setNavState({ item: data, ...childrenOf(screenName, data) })
}

function childrenOf(screenName: string, item: DetailsItem): object | undefined {
  switch (screenName) {
    case S.Seasons: {
      const { seasons = [] } = item
      const { seasonIndex, episodeIndex } = continueWatchingEpisode(item)
      const season = seasons[seasonIndex] ?? null
      return { seasons, season, seasonCategoryIndex: seasonIndex, ...childAt(season?.episodes, episodeIndex) }
    }
    case S.Course:
      return childAt(item.lessons, continueWatchingCourse(item).lessonIndex)
    case S.Album:
      return { subItems: item.songs ?? [] }
    case S.Podcast:
      return { subItems: item.episodes ?? [] }
  }
}

const childAt = (subItems: readonly object[] | undefined, subItemIndex: number) => ({
  subItems: subItems ?? [],
  subItem: subItems?.[subItemIndex] ?? null,
  subItemIndex,
})
