// A shared title for a visitor who hasn't signed in: its page, without anything that plays. Back leads on to the start.
import { Suspense, useEffect } from 'react'
import { isPhone } from '../../app/device/platform'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { CONTENT_TYPE_CONFIG } from '../../app/items/contentTypes'
import { getContentAreaWidth } from '../../app/layout/contentWidth'
import { s } from '../../app/layout/sizes'
import { useRealDimensions } from '../../app/layout/windowDimensions'
import { detailRegistry } from '../../app/registries'
import { useBackAction } from '../../app/routes/backHandler'
import { findScreen } from '../../app/routes/currentScreen'
import type { Route } from '../../app/routes/routeTree'
import { useAppStore } from '../../app/stores/appStore'
import { BackAndShareRow } from '../../components/buttons/BackAndShareRow'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { leaveDetails } from '../../details/core/leaveDetails'
import { useIsPortraitTablet } from '../../details/trailer/TrailerProvider'
import { ActivityIndicator, View } from '../../focus/primitives'
import type { ContentTypeName } from '../../schemas/contentItem'
import { ON_PAGE_COLOR } from '../../styles/pageColors'
import type { SharedTitle } from '../service/shareLink'

/** These differ from the screen of the type's page. */
const SCREENS: { [Name in ContentTypeName]?: readonly string[] } = {
  Series: ['Season Details', 'Seasons'],
  Games: ['Game Details'],
  // They have no preview.
  Channels: [],
  RSSFeeds: [],
  Recordings: [],
}

/** The descriptor's screens that may hold the look of a title's preview. */
function screensOf(type: ContentTypeName): readonly string[] {
  const { detailsScreen } = CONTENT_TYPE_CONFIG[type]
  return SCREENS[type] ?? (detailsScreen ? [detailsScreen] : [])
}

/** The share buttons call every title a video. */
const KINDS = ['video', 'audio']

export function Sharing({ route }: { route: Route }) {
  const { kind, contentType, contentId } = route.params as SharedTitle
  const screens = screensOf(contentType)
  const layout = CONTENT_TYPE_CONFIG[contentType].audioType ? 'details_audio_standard' : 'details_top'
  const styling = useAppStore(({ application }) => {
    const heroes = screens.flatMap(screen => findScreen(application, screen)?.hero ?? [])
    return heroes.find(entry => entry?.[layout])?.[layout]
  })
  const Details = KINDS.includes(kind) && screens.length > 0 ? detailRegistry.get(layout) : null

  const isUpright = useIsPortraitTablet() || isPhone()
  // Without their buttons, only the upright page of a video and the wide one of a collection still have a way back.
  const hasOwnBack = layout === 'details_top' ? isUpright : !isPhone()

  const hasPreview = Details !== null
  useEffect(() => {
    if (!hasPreview) leaveDetails()
  }, [hasPreview])
  useBackAction(leaveDetails)

  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={{ focusKey: 'content-screen' }}>
      <Suspense fallback={<Loading />}>
        {Details && (
          <Details
            styling={styling}
            contentId={contentId}
            isFromSocialSharing
            // Outside this preview a game has no page but the one that plays it.
            socialScreenName={contentType === 'Games' ? 'Game' : getContentAdapter(contentType).detailsRoute}
          />
        )}
        {Details && !hasOwnBack && <BackAndShareRow styling={styling ?? {}} onPressBack={leaveDetails} />}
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
