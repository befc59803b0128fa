import type { Route } from '../../../base/app/routes/routeTree'
import { useAppStore } from '../../../base/app/stores/appStore'
import type { ScreenDescriptor } from '../../../base/schemas/descriptor'
import { getFocusOptions } from '../../../elements/screen/focusOptions'
import { ScreenRenderer } from '../../../elements/screen/ScreenRenderer'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'

export const useDescriptorScreen = (type: string | undefined): ScreenDescriptor | undefined =>
  useAppStore(({ application }) => application.screens?.find(screen => screen.type === type))

type Props = {
  route: Route
  screen: ScreenDescriptor | undefined
  /** The type that the descriptor's screen has, or should have. */
  screenType: string
  /** Usually the name of the route. The type of the screen may differ. */
  type: string
  design?: ScreenDescriptor['design']
  /** The page has no background, so that the content behind it is visible. */
  isTransparent?: boolean
}

/** A page that renders a screen of the operator's descriptor. */
export function DescriptorPage({ route, screen, screenType, type, design, isTransparent }: Props) {
  return (
    <ScreenWrapper
      style={{ flex: 1 }}
      focusOptions={getFocusOptions('content-screen')}
      design={design}
      transparentBG={isTransparent}
    >
      <ScreenRenderer route={route} screen={screen} screenType={screenType} type={type} />
    </ScreenWrapper>
  )
}
