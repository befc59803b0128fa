// The rows below the hero of a details page: episodes, cast, lessons, and the screen's own elements.
import type { ReactNode } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { ElementList } from '../../../elements/screen/ElementList'
import { View } from '../../../kit/focus/primitives'
import { openActorFromCast } from '../../../services/details/contributorScreens'
import type { DetailsActionHandlers } from '../core/actions'
import type { DetailsPresentationProps } from '../core/presentation'
import type { DetailsSeasons } from '../core/useDetailsSeasons'
import { ActorsRowImages } from './cast/ActorsRowImages'
import { LessonRails } from './episodes/LessonRails'
import { SeasonEpisodesSection } from './episodes/SeasonEpisodesSection'
import { type DetailsRowProps, edgeMargin, isMediaPage, isProgramPage } from './rowProps'

type Props = DetailsRowProps &
  Pick<DetailsPresentationProps, 'contentId' | 'episodeId' | 'contentDescriptor' | 'isFromSocialSharing'> & {
    variant: 'miracle' | 'standard'
    seasons: DetailsSeasons
    actions: DetailsActionHandlers
    episodeInfoSlot?: ReactNode
  }

export function BelowHeroRows(props: Props) {
  const { item, type, seasonIndex, styling, variant, seasons, actions, episodeId, isFromSocialSharing } = props
  const { contentDescriptor = [] } = props
  const hasEpisodes = seasons.hasSeasons && !isFromSocialSharing
  const hasButtons = isMediaPage(type) || isProgramPage(type)
  return (
    <>
      {hasEpisodes && (
        <View testID="top_landscape_view_container_13" style={{ marginTop: s(50), marginBottom: s(10) }}>
          <SeasonEpisodesSection
            seasons={seasons}
            styling={styling}
            variant={variant}
            seasonPickerFocusKey={`${variant}-season-picker`}
            initialEpisodeId={episodeId}
            playEpisode={actions.handlePlayEpisode}
            episodeInfoSlot={props.episodeInfoSlot}
          />
        </View>
      )}
      <ActorsRowImages
        item={item}
        type={type}
        seasonIndex={seasonIndex}
        styling={styling}
        rowMarginTop={hasEpisodes ? 0 : undefined}
        onSelectActor={openActorFromCast}
      />
      {type === ScreenNames.Course && !isFromSocialSharing && (
        <View testID="top_landscape_view_container_16" style={{ marginTop: s(20) }}>
          <LessonRails
            course={item}
            styling={styling}
            initialLessonId={episodeId}
            playLesson={actions.handlePlayCourseLesson}
          />
        </View>
      )}
      {(contentDescriptor.length > 0 || !hasButtons) && (
        <View style={{ marginTop: s(20), marginBottom: edgeMargin('vertical') }}>
          <ElementList elements={contentDescriptor} contentId={props.contentId} hasPreferredFocus={!hasButtons} />
        </View>
      )}
    </>
  )
}
