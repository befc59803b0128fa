// A strip along the top edge, with the extra menus.
import { splitTopBarHeight, splitTopBarTop } from '../../../base/app/layout/splitTopBarSizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useUiStore } from '../../../base/app/stores/uiStore'
import { useResetScrollOnScreenChange } from '../../../elements/screen/scrolling/splitTopBar'
import { FadeIn } from '../../../kit/components/FadeIn'
import { useExtraMenuButtons } from '../extraMenus'
import { MyTabTopBar } from './MyTabTopBar'
import { useSplitTopVisible } from './useSplitTopVisible'

type Props = { activeMenu: string | undefined; leftOffset: number; insets: { top: number } }

export function AnimatedTop({ activeMenu, leftOffset, insets }: Props) {
  useResetScrollOnScreenChange()
  const buttons = useExtraMenuButtons()
  const isHidden = useUiStore(state => state.hideNavbar || state.hideSplitTop)
  const isShown = useSplitTopVisible() && !isHidden && buttons.length > 0
  const width = useRealDimensions().width - leftOffset
  return (
    <FadeIn
      duration={300}
      style={{
        position: 'absolute',
        top: splitTopBarTop(insets.top),
        left: leftOffset,
        width,
        height: splitTopBarHeight(),
        pointerEvents: 'none',
      }}
    >
      {isShown && <MyTabTopBar buttons={buttons} activeMenu={activeMenu} leftOffset={leftOffset} width={width} />}
    </FadeIn>
  )
}
