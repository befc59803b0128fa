// The page that opens when a reel is pressed. It checks all gates itself, because the press may have skipped them.
import { type ReactNode, useEffect, useState } from 'react'
import { isPhone } from '../app/device/platform'
import { checkAgeRating } from '../app/items/ageRating'
import { Navigation } from '../app/routes/navigation'
import type { ScreenComponent } from '../app/routes/screenRegistry'
import { contentStore } from '../app/stores/contentStore'
import { onNotificationPressed } from '../app/stores/notificationStore'
import { findClosedGate } from '../commerce/service/gateSequence'
import { GateDialog } from '../commerce/usePressGates'
import { ScreenWrapper } from '../components/ScreenWrapper'
import { Parental } from '../modals/parental/Parental'
import { consumeParentalApproval } from '../player/service/parentalApproval'
import { requiredLevelToOpen } from '../profiles/service/parentalLock'
import type { ContentItem } from '../schemas/contentItem'
import { getFocusOptions } from '../screen/focusOptions'
import { PhonesOnly } from './PhonesOnly'
import { VerticalReels } from './reels/VerticalReels'
import type { Reel } from './service/reel'

export const VerticalPlayer: ScreenComponent = () => {
  // Read once, when the page opens: a later change of verticalsNav doesn't swap the reel under the
  // viewer. The item may be null, and then the reels open without a start item.
  const [{ item, playMode = 'feed' }] = useState(() => contentStore.getState().verticalsNav)
  // A pressed notification leaves this page. The effect hands React the return value of
  // onNotificationPressed as its cleanup.
  useEffect(() => onNotificationPressed(Navigation.goBack), [])
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      {isPhone() ? (
        <Gates item={item}>
          <VerticalReels startItem={item as Reel | null} mode={playMode} />
        </Gates>
      ) : (
        <PhonesOnly />
      )}
    </ScreenWrapper>
  )
}

/**
 * Renders the reels only when no gate is closed, so the player isn't even mounted behind a dialog.
 * Closing either dialog leaves the page.
 */
function Gates({ item, children }: { item: ContentItem | null; children: ReactNode }) {
  // The initialiser runs once for the page, not at each render, so the approval is asked for only
  // then. It is asked for first: where there is one, the age rating isn't checked.
  const [isLocked, setLocked] = useState(
    () => item !== null && !consumeParentalApproval(item._id) && checkAgeRating({ item, fromDetails: true }),
  )
  const gate = findClosedGate('player', { upsell: () => Boolean(item?.upsell), lock: () => isLocked })
  if (gate === 'upsell') return <GateDialog gate={{ kind: 'upsell' }} close={Navigation.goBack} />
  // Without an item neither condition can hold, so the feed opens ungated. The check of item also
  // assures the code below that there is one.
  if (!gate || !item) return children
  // Approval only clears isLocked. The render that follows asks findClosedGate again, and the
  // reels appear when it finds nothing closed.
  return (
    <Parental
      translation="parentel_why"
      level={requiredLevelToOpen(item)}
      setShowParental={Navigation.goBack}
      setParentalApproved={() => setLocked(false)}
    />
  )
}
