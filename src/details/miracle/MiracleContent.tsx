// The layers of a details page, from back to front: backdrop, gradient, and the rows that scroll over them.
import { s } from '../../app/layout/sizes'
import { ScreenNames } from '../../app/routes/screenNames'
import { StyleSheet, View } from '../../focus/primitives'
import { Screen } from '../../screen/ElementList'
import { ScrollingPage } from '../../screen/layouts/ScrollingPage'
import { detailsTestId } from '../buttons/detailsTestId'
import type { DetailsShellContext } from '../core/DetailsScreenShell'
import type { DetailsPresentationProps } from '../core/presentation'
import { useDetailsSeasons } from '../core/useDetailsSeasons'
import { BackgroundImageNew } from '../rows/backdrop/BackgroundImageNew'
import { DetailsGradientOverlay } from '../rows/backdrop/DetailsGradientOverlay'
import { ActorsRowImages } from '../rows/cast/ActorsRowImages'
import { LessonRails } from '../rows/episodes/LessonRails'
import { SeasonEpisodesSection } from '../rows/episodes/SeasonEpisodesSection'
import { edgeMargin, NO_STYLING, type RowProps } from '../rows/rowProps'
import { openActorFromCast } from '../service/contributorScreens'
import { LowerRows } from './LowerRows'
import { MiracleEpisodeInfo } from './MiracleEpisodeInfo'
import { MiracleTop } from './MiracleTop'

/**
 * The shell brings what was loaded and the handlers, and the presentation props bring the ids and
 * the styling. The component below fetches no title of its own.
 */
type Props = DetailsPresentationProps & { shell: DetailsShellContext }

/**
 * Until `item` is there, the gradient alone is drawn inside the box. After that, one `seasons`
 * object feeds the backdrop, the episode section and the focused episode's facts, so a new choice
 * of season reaches them together. `episodeId` serves twice: as the first episode of a series and
 * as the first lesson of a course.
 */
export function MiracleContent({ shell, styling: given, contentId, seasonId, episodeId, contentDescriptor }: Props) {
  const { data: item, screenName: type, channel, actions, progressStyle, detailsState } = shell
  // Called once here and handed down. A second call further below would keep its own selection,
  // and the backdrop could then show another season than the picker.
  const seasons = useDetailsSeasons(item, type, seasonId)
  // The rows below get an object even when the page has no styling, so they needn't check for it.
  const styling = given ?? NO_STYLING
  // Stays empty as long as `item` is, which holds back the backdrop and the rows. The hook above
  // must still run in that state, because React needs the same hooks in each render.
  const subject = item && { item, type, seasonIndex: seasons.selectedSeasonIndex }
  // While the trailer is watched, the rows stay mounted and merely stop taking presses. With
  // seasons, the cast row gets a top margin of 0, since the episode box above it already ends with
  // a margin; without them it keeps its own default.
  return (
    <View testID={detailsTestId(type, item, channel)} style={{ flex: 1 }}>
      {subject && <BackgroundImageNew {...subject} channel={channel} image={seasons.selectedSeasonImage} />}
      {/* The trailer, which isn't built yet, plays here: over the backdrop and under the gradient. */}
      <DetailsGradientOverlay type="details-miracle" showTrailer={detailsState.watchTrailer} />
      {subject && (
        <View pointerEvents={detailsState.watchTrailer ? 'none' : undefined} style={StyleSheet.absoluteFill}>
          <ScrollingPage type={`${type}/${contentId}`} testID="miracle_scroll_view_container">
            <MiracleTop
              {...subject}
              styling={styling}
              channel={channel}
              actions={actions}
              progressStyle={progressStyle}
            />
            <LowerRows>
              {seasons.hasSeasons && (
                <View testID="top_landscape_view_container_13" style={{ marginTop: s(50), marginBottom: s(10) }}>
                  <SeasonEpisodesSection
                    seasons={seasons}
                    styling={styling}
                    variant="miracle"
                    seasonPickerFocusKey="miracle-season-picker"
                    initialEpisodeId={episodeId}
                    playEpisode={actions.handlePlayEpisode}
                    episodeInfoSlot={<FocusedEpisode item={subject.item} styling={styling} seasons={seasons} />}
                  />
                </View>
              )}
              <ActorsRowImages
                {...subject}
                styling={styling}
                rowMarginTop={seasons.hasSeasons ? 0 : undefined}
                onSelectActor={openActorFromCast}
              />
              {type === ScreenNames.Course && (
                <View testID="top_landscape_view_container_16" style={{ marginTop: s(20) }}>
                  <LessonRails
                    course={subject.item}
                    styling={styling}
                    initialLessonId={episodeId}
                    playLesson={actions.handlePlayCourseLesson}
                  />
                </View>
              )}
              <View style={{ marginTop: s(20), marginBottom: edgeMargin('vertical') }}>
                <Screen elements={contentDescriptor ?? []} contentId={contentId} hasPreferredFocus={false} />
              </View>
            </LowerRows>
          </ScrollingPage>
        </View>
      )}
    </View>
  )
}

/**
 * Takes its type from the hook, so that a change in what the hook returns shows up here when
 * compiling.
 */
type FocusedEpisodeProps = Pick<RowProps, 'item' | 'styling'> & { seasons: ReturnType<typeof useDetailsSeasons> }

/** Until an episode has had the focus, the season's first stands for it. */
function FocusedEpisode({ item, styling, seasons }: FocusedEpisodeProps) {
  const { selectedSeason: season, selectedSeasonIndex, focusedEpisode } = seasons
  // An unselected season counts as one without episodes, which lets the search below run without a
  // check.
  const episodes = season?.episodes ?? []
  // `findIndex` gives -1 when nothing has had the focus, or when the focused episode belongs to
  // another season, and `Math.max` turns that into 0. With the third episode focused the result is
  // 2; after a change to a season that lacks it, 0.
  const episodeIndex = Math.max(
    0,
    episodes.findIndex(({ _id }) => _id === focusedEpisode?._id),
  )
  // In an empty season index 0 finds nothing, so `episode` is undefined and the next line ends the
  // render.
  const episode = episodes[episodeIndex]
  if (!season || !episode) return null
  // The parental data come from the title, not from the episode.
  return (
    <MiracleEpisodeInfo
      episode={episode}
      episodeIndex={episodeIndex}
      season={season}
      seasonIndex={selectedSeasonIndex}
      styling={styling}
      parental={item.parental}
    />
  )
}
