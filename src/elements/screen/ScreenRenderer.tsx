// Renders a screen of the descriptor in the layout that its elements need.

import { type ComponentType, type ReactNode, Suspense } from 'react'
import { lazyComponent } from '../../base/app/lazyCode/lazyComponent'
import { screenPartRegistry } from '../../base/app/registries'
import { CurrentScreenTypeProvider } from '../../base/app/routes/currentScreen'
import type { Route } from '../../base/app/routes/routeTree'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useProfileStore } from '../../base/app/stores/profileStore'
import type { ScreenDescriptor } from '../../base/schemas/descriptor'
import { FocusableLoader } from '../../kit/components/FocusableLoader'
import { View } from '../../kit/focus/primitives'
import { MultirailLayout } from '../rails/multirail/lazyMultirail'
import { ContentRefreshAndLoginRequest } from './ContentRefreshAndLoginRequest'
import { ElementList } from './ElementList'
import { HeaderElements } from './header/HeaderElements'
import { HeroRailsLayout } from './layouts/HeroRailsLayout'
import { deriveLayoutType, type LayoutProps, type LayoutType } from './layouts/layoutChoice'
import { NoScreenFallback } from './layouts/NoScreenFallback'
import { PlainLayout } from './layouts/PlainLayout'
import { usePageReport } from './usePageReport'
import { useScreenBack } from './useScreenBack'
import { useScreenRefreshNonce } from './useScreenRefreshNonce'
import { useWithoutHiddenMultirails } from './useWithoutHiddenMultirails'

type Props = {
  route?: Route
  /** Missing if the descriptor has no screen for the route. */
  screen?: ScreenDescriptor
  /** The type that the descriptor's screen has, or should have. */
  screenType: string
  type: string
}

/** The `key` tells apart the operator's custom screens, which share one route. */
export const ScreenRenderer = (props: Props) => (
  <CurrentScreenTypeProvider value={props.screen?.type}>
    <ScreenRendererInner key={props.screen?.type} {...props} />
  </CurrentScreenTypeProvider>
)

function ScreenRendererInner({ route, screen: descriptorScreen, screenType, type }: Props) {
  const screen = useWithoutHiddenMultirails(descriptorScreen)
  // Re-renders the screen for another profile.
  useProfileStore(state => state.selectedProfileId)
  useScreenBack(type, screen)
  usePageReport(descriptorScreen)
  const refreshNonce = useScreenRefreshNonce(type === ScreenNames.Home)
  const layout = deriveLayoutType(screen, type)

  if (!screen || layout === 'none') return <NoScreenFallback screenType={screenType} />
  const Layout = LAYOUTS[layout]
  const params = (route?.params ?? {}) as LayoutProps['params']
  return (
    <>
      <Layout screen={screen} type={type} params={params} refreshNonce={refreshNonce} />
      <ContentRefreshAndLoginRequest />
    </>
  )
}

const LAYOUTS: Record<Exclude<LayoutType, 'none'>, ComponentType<LayoutProps>> = {
  details: DetailsPage,
  multirail: MultirailPage,
  heroRails: HeroRailsLayout,
  collapsibleHero: CollapsibleHeroPage,
  plain: PlainLayout,
}

function DetailsPage({ screen, params }: LayoutProps) {
  const DetailSelector = screenPartRegistry.get('DetailSelector')
  return (
    <LoadedPage>
      <HeaderElements elements={screen.header} />
      {DetailSelector && <DetailSelector {...params} descriptor={screen} />}
    </LoadedPage>
  )
}

function MultirailPage({ screen, refreshNonce }: LayoutProps) {
  const { hero = [], content = [] } = screen
  return (
    <LoadedPage>
      <Suspense>
        <MultirailLayout hero={hero} content={content} refreshNonce={refreshNonce} />
      </Suspense>
    </LoadedPage>
  )
}

const CollapsibleHeroLayout = lazyComponent(
  () => import('../hero/collapse/CollapsibleHeroLayout'),
  'CollapsibleHeroLayout',
)

function CollapsibleHeroPage(props: LayoutProps) {
  const { header = [], hero = [], content = [] } = props.screen
  return (
    <LoadedPage>
      <Suspense>
        <CollapsibleHeroLayout
          hero={hero}
          contentLeadsWithMenu={header.some(entry => 'menus' in entry) || content.some(({ kind }) => kind === 'menus')}
          contentWithoutHero={<PlainLayout {...props} />}
        >
          <HeaderElements elements={header} />
          <ElementList
            elements={content}
            contentId={props.params.contentId}
            hasPreferredFocus={false}
            refreshNonce={props.refreshNonce}
          />
        </CollapsibleHeroLayout>
      </Suspense>
    </LoadedPage>
  )
}

/** A page whose loader can hold the focus on a television. */
const LoadedPage = ({ children }: { children: ReactNode }) => (
  <View testID="page_wrapper_view_container" style={{ width: '100%', height: '100%' }}>
    <FocusableLoader>{children}</FocusableLoader>
  </View>
)
