import { faHandPointer } from '@fortawesome/free-solid-svg-icons/faHandPointer'
import { useMiniPlayerPadding } from '../../app/layout/useContentBottomPadding'
import { perfDuration } from '../../app/performance/performanceFlags'
import { scrollTracker } from '../../app/routes/scrollTracker'
import { useAppStore } from '../../app/stores/appStore'
import { useTranslation } from '../../app/texts/useTranslation'
import { hasQuickMenu } from '../press/useQuickMenu'
import { OnScreenRibbon } from './OnScreenRibbon'

const FADE_MS = 300

/** Past React: a move draws nothing. */
function fadeOnTheWayDown(ribbon: HTMLDivElement) {
  const follow = () => ribbon.style.setProperty('opacity', scrollTracker.getDirection() === 'down' ? '0' : '1')
  follow()
  return scrollTracker.addListener(follow)
}

/** Tells of the long press, where that opens something. It makes way while the viewer goes down the page. */
export function PressAndHold() {
  const translate = useTranslation()
  const isTrue = useAppStore(hasQuickMenu)
  const isInTheWay = useMiniPlayerPadding() > 0
  if (!isTrue || isInTheWay) return null
  const transition = `opacity ${perfDuration(FADE_MS)}ms cubic-bezier(0.33, 1, 0.68, 1)`
  return (
    <OnScreenRibbon
      ref={fadeOnTheWayDown}
      icon={faHandPointer}
      text={translate('press_and_hold')}
      numberOfLines={2}
      style={{ transition }}
    />
  )
}
