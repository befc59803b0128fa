import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { isSplitNavigator } from '../../../elements/hero/heights'
import { ScrollingPage } from '../../../elements/screen/layouts/ScrollingPage'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { detailsTestId } from '../buttons/detailsTestId'
import { DetailsLoading } from '../core/DetailsLoading'
import { DetailsScreenShell, type DetailsShellContext } from '../core/DetailsScreenShell'
import type { DetailsPresentationProps } from '../core/presentation'
import { useDetailsSeasons } from '../core/useDetailsSeasons'
import { BelowHeroRows } from '../rows/BelowHeroRows'
import { BackgroundImageNew } from '../rows/backdrop/BackgroundImageNew'
import { detailsActors } from '../rows/cast/credits'
import { NO_STYLING } from '../rows/rowProps'
import { FadeDuringTrailer, PAGE_FADE_MS, TrailerOverlay } from '../trailer/TrailerOverlay'
import { TrailerProvider, useTrailerContext } from '../trailer/TrailerProvider'
import { hasBelowHeroContent } from './belowHero'
import { StandardHero } from './StandardHero'

export function DetailsStandardLandscape(props: DetailsPresentationProps) {
  const { contentId, socialScreenName, onDataReady } = props
  return (
    <DetailsScreenShell contentId={contentId} socialScreenName={socialScreenName} onDataReady={onDataReady}>
      {shell => (
        <TrailerProvider data={shell.data} screenName={shell.screenName} isDialogOpen={shell.isDialogOpen}>
          {shell.data ? <TopContent {...props} shell={shell} item={shell.data} /> : <DetailsLoading />}
        </TrailerProvider>
      )}
    </DetailsScreenShell>
  )
}

type Props = DetailsPresentationProps & { shell: DetailsShellContext; item: DetailsItem }

function TopContent({ shell, item, styling: given, ...page }: Props) {
  const { screenName: type, channel, actions, progressStyle } = shell
  const { isFromSocialSharing } = page
  const trailer = useTrailerContext()
  const isFullTrailer = trailer.store(state => state.watchTrailer)
  const seasons = useDetailsSeasons(item, type, page.seasonId)
  const { height } = useRealDimensions()
  const { top } = useNavigationClearance()
  const clearance = isSplitNavigator() ? 0 : top
  const styling = given ?? NO_STYLING
  const subject = { item, type, seasonIndex: seasons.selectedSeasonIndex }
  const hasRowsBelow = hasBelowHeroContent({
    isFromSocialSharing,
    hasSeasons: seasons.hasSeasons,
    actorCount: detailsActors(subject).length,
    screenName: type,
    lessonCount: item.lessons?.length ?? 0,
    contentElementCount: page.contentDescriptor?.length ?? 0,
  })
  const screenful = { position: 'absolute', top: 0, width: '100%', height } as const
  return (
    <ScrollingPage
      type={`${type}/${page.contentId}`}
      testID={detailsTestId(type, item, channel)}
      onScroll={trailer.onTrailerScroll}
      staysAtTop={isFullTrailer}
    >
      <View testID="top_landscape_view_container_5" style={{ minHeight: height, flexGrow: 1 }}>
        <View style={screenful}>
          <BackgroundImageNew {...subject} channel={channel} image={seasons.selectedSeasonImage} />
          <TrailerOverlay styling={styling} title={item.name} initialAnimationDelay={PAGE_FADE_MS} />
        </View>
        <FadeDuringTrailer style={{ ...StyleSheet.absoluteFill, overflow: 'hidden' }}>
          <GradientOverlay type="details-standard" style={screenful} />
          <GradientOverlay type="content-section" style={{ ...screenful, top: height }} />
        </FadeDuringTrailer>
        <FadeDuringTrailer testID="top_landscape_view_container_10" style={{ marginTop: clearance }}>
          <View
            style={hasRowsBelow ? { paddingTop: s(130) } : { minHeight: height - clearance, justifyContent: 'center' }}
          >
            <StandardHero
              {...subject}
              styling={styling}
              channel={channel}
              actions={actions}
              progressStyle={progressStyle}
              isFromSocialSharing={isFromSocialSharing}
            />
          </View>
          <BelowHeroRows
            {...page}
            {...subject}
            variant="standard"
            styling={styling}
            seasons={seasons}
            actions={actions}
          />
        </FadeDuringTrailer>
      </View>
    </ScrollingPage>
  )
}
