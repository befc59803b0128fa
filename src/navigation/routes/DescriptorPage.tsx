import type { Route } from '../../app/routes/routeTree'
import { useAppStore } from '../../app/stores/appStore'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import type { ScreenDescriptor } from '../../schemas/descriptor'
import { getFocusOptions } from '../../screen/focusOptions'
import { ScreenRenderer } from '../../screen/ScreenRenderer'

export const useDescriptorScreen = (type: string | undefined): ScreenDescriptor | undefined =>
  useAppStore(({ application }) => application.screens?.find(screen => screen.type === type))

type Props = {
  route: Route
  /** Without one, the page says that there is none. */
  screen: ScreenDescriptor | undefined
  /** The name of the screen that the route stands for. */
  type: string
  design?: ScreenDescriptor['design']
  /** Lets what lies behind the page show through. */
  isTransparent?: boolean
}

/** A page as the operator describes it, on its background. */
export function DescriptorPage({ route, screen, type, design, isTransparent }: Props) {
  return (
    <ScreenWrapper
      style={{ flex: 1 }}
      focusOptions={getFocusOptions('content-screen')}
      design={design}
      transparentBG={isTransparent}
    >
      <ScreenRenderer route={route} screen={screen} type={type} />
    </ScreenWrapper>
  )
}
