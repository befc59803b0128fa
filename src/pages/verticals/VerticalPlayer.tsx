// The page of the reels player, which checks the gates of the pressed reel.
import { type ReactNode, useEffect, useState } from 'react'
import { isPhone } from '../../base/app/device/platform'
import { checkAgeRating } from '../../base/app/items/ageRating'
import { Navigation } from '../../base/app/routes/navigation'
import type { ScreenComponent } from '../../base/app/routes/screenRegistry'
import { contentStore } from '../../base/app/stores/contentStore'
import { onNotificationPressed } from '../../base/app/stores/notificationStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import { GateDialog } from '../../elements/commerce/usePressGates'
import { getFocusOptions } from '../../elements/screen/focusOptions'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
import { Parental } from '../../kit/modals/parental/Parental'
import { findClosedGate } from '../../services/commerce/gateSequence'
import { consumeParentalApproval } from '../../services/player/parentalApproval'
import { requiredLevelToOpen } from '../../services/profiles/parentalLock'
import type { Reel } from '../../services/verticals/reel'
import { PhonesOnlyNotice } from './PhonesOnlyNotice'
import { VerticalReels } from './reels/VerticalReels'

export const VerticalPlayer: ScreenComponent = () => {
  const [{ item, playMode = 'feed' }] = useState(() => contentStore.getState().verticalsNav)
  useEffect(() => onNotificationPressed(Navigation.goBack), [])
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      {isPhone() ? (
        <Gates item={item}>
          <VerticalReels startItem={item as Reel | null} mode={playMode} />
        </Gates>
      ) : (
        <PhonesOnlyNotice />
      )}
    </ScreenWrapper>
  )
}

function Gates({ item, children }: { item: ContentItem | null; children: ReactNode }) {
  const [isLocked, setLocked] = useState(
    () => item !== null && !consumeParentalApproval(item._id) && checkAgeRating({ item, fromDetails: true }),
  )
  const gate = findClosedGate('player', { upsell: () => Boolean(item?.upsell), lock: () => isLocked })
  if (gate === 'upsell') return <GateDialog gate={{ kind: 'upsell' }} close={Navigation.goBack} />
  if (!gate || !item) return children
  return (
    <Parental
      translation="parentel_why"
      level={requiredLevelToOpen(item)}
      setShowParental={Navigation.goBack}
      setParentalApproved={() => setLocked(false)}
    />
  )
}
