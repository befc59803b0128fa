// The "miracle" page on phones.
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { ElementList } from '../../../elements/screen/ElementList'
import { ScrollingPage } from '../../../elements/screen/layouts/ScrollingPage'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { View } from '../../../kit/focus/primitives'
import { detailsTestId } from '../buttons/detailsTestId'
import { DetailsLoading } from '../core/DetailsLoading'
import { DetailsScreenShell, type DetailsShellContext } from '../core/DetailsScreenShell'
import type { DetailsPresentationProps } from '../core/presentation'
import { useDetailsSeasons } from '../core/useDetailsSeasons'
import { PortraitActorsRowImages } from '../portrait/lists/PortraitActorsRowImages'
import { PortraitChildList } from '../portrait/PortraitChildList'
import { PortraitHead } from '../portrait/PortraitHead'
import { DetailsGradientOverlay } from '../rows/backdrop/DetailsGradientOverlay'
import { type DetailsRowProps, NO_STYLING, titleColor } from '../rows/rowProps'
import { FactsLine } from '../rows/texts/FactsLine'
import { useTitleFacts } from '../rows/texts/titleFacts'

export const DetailsMiraclePortrait = (props: DetailsPresentationProps) => (
  <DetailsScreenShell contentId={props.contentId} socialScreenName={props.socialScreenName}>
    {shell => <MiraclePortraitContent {...props} shell={shell} />}
  </DetailsScreenShell>
)

function MiraclePortraitContent(props: DetailsPresentationProps & { shell: DetailsShellContext }) {
  const { shell, contentId, contentDescriptor = [], isFromSocialSharing } = props
  const { data: item, screenName: type, channel, actions } = shell
  const seasons = useDetailsSeasons(item, type, props.seasonId)
  const { top, left } = useNavigationClearance()
  const { height } = useRealDimensions()
  const row = item && { item, type, seasonIndex: seasons.selectedSeasonIndex, styling: props.styling ?? NO_STYLING }
  const isSeries = type === ScreenNames.Seasons
  const cast = row && (
    <View testID="top_portrait_view_container_14" style={{ marginTop: isSeries ? s(13) : 0 }}>
      <PortraitActorsRowImages {...row} />
    </View>
  )
  return (
    <View testID={detailsTestId(type, item, channel)} style={{ flex: 1 }}>
      {row ? (
        <ScrollingPage type={`${type}/${contentId}`} testID="miracle_scroll_view_container">
          <View
            testID="top_portrait_view_container_6"
            style={{ marginTop: top, flexGrow: 1, zIndex: 0, overflow: 'hidden' }}
          >
            <GradientOverlay type="content-section" style={{ zIndex: -1 }} />
            <View style={{ marginLeft: left }}>
              <PortraitHead
                {...row}
                shell={shell}
                isCentred
                fade={<DetailsGradientOverlay type="details-miracle" />}
                fadeHeight={height}
                facts={<Facts {...row} />}
                isFromSocialSharing={isFromSocialSharing}
              />
              {!isSeries && cast}
              {!isFromSocialSharing && (
                <>
                  <PortraitChildList {...row} seasons={seasons} actions={actions} variant="miracle" />
                  {isSeries && cast}
                </>
              )}
            </View>
            <ElementList elements={contentDescriptor} contentId={contentId} hasPreferredFocus={false} />
          </View>
        </ScrollingPage>
      ) : (
        <DetailsLoading />
      )}
    </View>
  )
}

const Facts = ({ styling, ...subject }: DetailsRowProps) => (
  <View testID="miracle_metadata_container">
    <FactsLine
      testID="miracle_metadata"
      facts={useTitleFacts(subject).facts}
      color={titleColor(styling)}
      style={{ justifyContent: 'center', marginTop: s(12) }}
    />
  </View>
)
