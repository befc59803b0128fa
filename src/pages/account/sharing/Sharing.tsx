// Previews the title of a shared link for a viewer who isn't signed in.
import { Suspense, useEffect } from 'react'
import { isPhone } from '../../../base/app/device/platform'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { CONTENT_TYPE_CONFIG } from '../../../base/app/items/contentTypes'
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { detailRegistry } from '../../../base/app/registries'
import { useBackAction } from '../../../base/app/routes/backHandler'
import { findScreen } from '../../../base/app/routes/currentScreen'
import type { Route } from '../../../base/app/routes/routeTree'
import { useAppStore } from '../../../base/app/stores/appStore'
import type { ContentTypeName } from '../../../base/schemas/contentItem'
import { BackAndShareRow } from '../../../kit/components/buttons/BackAndShareRow'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { ActivityIndicator, View } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import type { SharedTitle } from '../../../services/account/shareLink'
import { leaveDetails } from '../../../services/details/leaveDetails'
import { useIsPortraitTablet } from '../../details/trailer/TrailerProvider'

/** Replaces the `detailsScreen` of these types in previews. */
const PREVIEW_SCREENS: { [Name in ContentTypeName]?: readonly string[] } = {
  Series: ['Season Details', 'Seasons'],
  Games: ['Game Details'],
  // These types have no preview.
  Channels: [],
  RSSFeeds: [],
  Recordings: [],
}

/** The descriptor's screens that may contain the styles for a title's preview. */
function screensOf(type: ContentTypeName): readonly string[] {
  const { detailsScreen } = CONTENT_TYPE_CONFIG[type]
  return PREVIEW_SCREENS[type] ?? (detailsScreen ? [detailsScreen] : [])
}

/** The kinds of links that show a preview. */
const KINDS = ['video', 'audio']

export function Sharing({ route }: { route: Route }) {
  const { kind, contentType, contentId } = route.params as SharedTitle
  const screens = screensOf(contentType)
  const layout = CONTENT_TYPE_CONFIG[contentType].audioType ? 'details_audio_standard' : 'details_top'
  const styling = useAppStore(({ application }) => {
    const heroes = screens.flatMap(screen => findScreen(application, screen)?.hero ?? [])
    return heroes.find(entry => entry?.[layout])?.[layout]
  })
  const PreviewPage = KINDS.includes(kind) && screens.length > 0 ? detailRegistry.get(layout) : null

  const isPortrait = useIsPortraitTablet() || isPhone()
  // Whether the preview renders a back button itself.
  const hasBackButton = layout === 'details_top' ? isPortrait : !isPhone()

  const hasPreview = PreviewPage !== null
  useEffect(() => {
    if (!hasPreview) leaveDetails()
  }, [hasPreview])
  useBackAction(leaveDetails)

  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={{ focusKey: 'content-screen' }}>
      <Suspense fallback={<Loading />}>
        {PreviewPage && (
          <PreviewPage
            styling={styling}
            contentId={contentId}
            isFromSocialSharing
            // Games are an exception: their `detailsRoute` is the player, not a details page.
            socialScreenName={contentType === 'Games' ? 'Game' : getContentAdapter(contentType).detailsRoute}
          />
        )}
        {PreviewPage && !hasBackButton && <BackAndShareRow styling={styling ?? {}} onPressBack={leaveDetails} />}
      </Suspense>
    </ScreenWrapper>
  )
}

function Loading() {
  const { height } = useRealDimensions()
  return (
    <View
      testID="sharing_view_container"
      style={{ flexDirection: 'row', width: getContentAreaWidth(), height: height - (isPhone() ? 0 : s(100)) }}
    >
      <View testID="sharing_loading_view_container" style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
        <ActivityIndicator color={ON_PAGE_COLOR} />
      </View>
    </View>
  )
}
