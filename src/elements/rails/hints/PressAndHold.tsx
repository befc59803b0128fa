import { faHandPointer } from '@fortawesome/free-solid-svg-icons/faHandPointer'
import { useMiniPlayerPadding } from '../../../base/app/layout/useContentBottomPadding'
import { perfDuration } from '../../../base/app/performance/performanceFlags'
import { scrollTracker } from '../../../base/app/routes/scrollTracker'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { hasQuickMenu } from '../press/useQuickMenu'
import { OnScreenRibbon } from './OnScreenRibbon'

const FADE_MS = 300

/** Changes the opacity without a re-render. */
function fadeOutOnScrollDown(ribbon: HTMLDivElement) {
  const update = () => ribbon.style.setProperty('opacity', scrollTracker.getDirection() === 'down' ? '0' : '1')
  update()
  return scrollTracker.addListener(update)
}

/** A hint that a long press opens the quick menu. */
export function PressAndHold() {
  const translate = useTranslation()
  const isAvailable = useAppStore(hasQuickMenu)
  const isMiniPlayerOpen = useMiniPlayerPadding() > 0
  if (!isAvailable || isMiniPlayerOpen) return null
  const transition = `opacity ${perfDuration(FADE_MS)}ms cubic-bezier(0.33, 1, 0.68, 1)`
  return (
    <OnScreenRibbon
      ref={fadeOutOnScrollDown}
      icon={faHandPointer}
      text={translate('press_and_hold')}
      numberOfLines={2}
      style={{ transition }}
    />
  )
}
