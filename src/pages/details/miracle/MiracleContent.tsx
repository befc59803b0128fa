// The layers of a details page, from back to front: backdrop, trailer, gradient, and the rows that scroll over them.

import { ScrollingPage } from '../../../elements/screen/layouts/ScrollingPage'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { detailsTestId } from '../buttons/detailsTestId'
import { DetailsLoading } from '../core/DetailsLoading'
import type { DetailsShellContext } from '../core/DetailsScreenShell'
import type { DetailsPresentationProps } from '../core/presentation'
import { type DetailsSeasons, useDetailsSeasons } from '../core/useDetailsSeasons'
import { BelowHeroRows } from '../rows/BelowHeroRows'
import { BackgroundImageNew } from '../rows/backdrop/BackgroundImageNew'
import { DetailsGradientOverlay } from '../rows/backdrop/DetailsGradientOverlay'
import { type DetailsRowProps, NO_STYLING } from '../rows/rowProps'
import { FadeDuringTrailer, PAGE_FADE_MS, TrailerOverlay } from '../trailer/TrailerOverlay'
import { useTrailerContext } from '../trailer/TrailerProvider'
import { MiracleEpisodeInfo } from './MiracleEpisodeInfo'
import { MiracleTop } from './MiracleTop'
import { ShadedRows } from './ShadedRows'

type Props = DetailsPresentationProps & { shell: DetailsShellContext }

export function MiracleContent({ shell, styling: given, ...page }: Props) {
  const { data: item, screenName: type, channel, actions, progressStyle } = shell
  const seasons = useDetailsSeasons(item, type, page.seasonId)
  const { onTrailerScroll } = useTrailerContext()
  const styling = given ?? NO_STYLING
  const subject = item && { item, type, seasonIndex: seasons.selectedSeasonIndex }
  return (
    <View testID={detailsTestId(type, item, channel)} style={{ flex: 1 }}>
      {subject && <BackgroundImageNew {...subject} channel={channel} image={seasons.selectedSeasonImage} />}
      <TrailerOverlay styling={styling} title={item?.name} initialAnimationDelay={PAGE_FADE_MS} />
      <FadeDuringTrailer style={StyleSheet.absoluteFill}>
        <DetailsGradientOverlay type="details-miracle" />
        {subject ? (
          <ScrollingPage
            type={`${type}/${page.contentId}`}
            testID="miracle_scroll_view_container"
            onScroll={onTrailerScroll}
          >
            <MiracleTop
              {...subject}
              styling={styling}
              channel={channel}
              actions={actions}
              progressStyle={progressStyle}
            />
            <ShadedRows>
              <BelowHeroRows
                {...page}
                {...subject}
                variant="miracle"
                styling={styling}
                seasons={seasons}
                actions={actions}
                episodeInfoSlot={<FocusedEpisode item={subject.item} styling={styling} seasons={seasons} />}
              />
            </ShadedRows>
          </ScrollingPage>
        ) : (
          <DetailsLoading />
        )}
      </FadeDuringTrailer>
    </View>
  )
}

type FocusedEpisodeProps = Pick<DetailsRowProps, 'item' | 'styling'> & { seasons: DetailsSeasons }

/** The episode that had the focus last, at first the season's first one. */
function FocusedEpisode({ item, styling, seasons }: FocusedEpisodeProps) {
  const { selectedSeason: season, selectedSeasonIndex, focusedEpisode } = seasons
  const episodes = season?.episodes ?? []
  const episodeIndex = Math.max(
    0,
    episodes.findIndex(({ _id }) => _id === focusedEpisode?._id),
  )
  const episode = episodes[episodeIndex]
  if (!season || !episode) return null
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
