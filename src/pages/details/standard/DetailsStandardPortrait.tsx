// The standard details page on phones and portrait tablets.
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { ElementList } from '../../../elements/screen/ElementList'
import { ScrollingPage } from '../../../elements/screen/layouts/ScrollingPage'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { View } from '../../../kit/focus/primitives'
import { detailsTestId } from '../buttons/detailsTestId'
import { DetailsLoading } from '../core/DetailsLoading'
import { DetailsScreenShell, type DetailsShellContext } from '../core/DetailsScreenShell'
import type { DetailsPresentationProps } from '../core/presentation'
import { useDetailsSeasons } from '../core/useDetailsSeasons'
import { PortraitMetaRow } from '../portrait/head/PortraitMetaRow'
import { PortraitActorsRowImages } from '../portrait/lists/PortraitActorsRowImages'
import { PortraitChildList } from '../portrait/PortraitChildList'
import { PortraitHead } from '../portrait/PortraitHead'
import { NO_STYLING } from '../rows/rowProps'
import { DetailsBroadFade } from './DetailsBroadFade'

export const DetailsStandardPortrait = (props: DetailsPresentationProps) => (
  <DetailsScreenShell contentId={props.contentId} socialScreenName={props.socialScreenName}>
    {shell => <StandardPortraitContent {...props} shell={shell} />}
  </DetailsScreenShell>
)

function StandardPortraitContent(props: DetailsPresentationProps & { shell: DetailsShellContext }) {
  const { shell, contentId, contentDescriptor, isFromSocialSharing } = props
  const { data: item, screenName: type, channel, actions } = shell
  const seasons = useDetailsSeasons(item, type, props.seasonId)
  const { top, left: marginLeft } = useNavigationClearance()
  if (!item) return <DetailsLoading />
  const row = { item, type, seasonIndex: seasons.selectedSeasonIndex, styling: props.styling ?? NO_STYLING }
  return (
    <ScrollingPage type={`${type}/${contentId}`} testID={detailsTestId(type, item, channel)}>
      <View testID="top_portrait_view_container_3" style={{ marginTop: top, flexGrow: 1 }}>
        <View testID="top_portrait_view_container_6" style={{ flexGrow: 1, marginLeft, zIndex: 0, overflow: 'hidden' }}>
          <GradientOverlay type="content-section" style={{ zIndex: -1 }} />
          <PortraitHead
            {...row}
            shell={shell}
            fade={<DetailsBroadFade />}
            facts={<PortraitMetaRow {...row} />}
            isFromSocialSharing={isFromSocialSharing}
          />
          <View testID="top_portrait_view_container_14">
            <PortraitActorsRowImages {...row} />
          </View>
        </View>
        {!isFromSocialSharing && (
          <View style={{ marginLeft }}>
            <PortraitChildList {...row} seasons={seasons} actions={actions} />
          </View>
        )}
        {contentDescriptor?.length ? (
          <ElementList elements={contentDescriptor} contentId={contentId} hasPreferredFocus={false} />
        ) : null}
      </View>
    </ScrollingPage>
  )
}
