// The page for playing a trailer.
import { useEffect, useState } from 'react'
import { checkAgeRating } from '../../../base/app/items/ageRating'
import { useIsCovered } from '../../../base/app/routes/page'
import { usePlayerStore } from '../../../base/app/stores/playerStore'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { View } from '../../../kit/focus/primitives'
import { Parental } from '../../../kit/modals/parental/Parental'
import type { DetailsItem } from '../../../services/details/detailsItem'
import { leaveDetails } from '../../../services/details/leaveDetails'
import { consumeParentalApproval } from '../../../services/player/parentalApproval'
import { requiredLevelToOpen } from '../../../services/profiles/parentalLock'
import { type DetailsStyling, NO_STYLING } from '../rows/rowProps'
import type { FullTrailerProps } from './FullTrailerLayer'
import { TrailerOverlay } from './TrailerOverlay'
import { TrailerProvider, useTrailerContext } from './TrailerProvider'

export function TrailerPlayer() {
  const { url, data, screenName = '', styling } = usePlayerStore(state => state.trailerScreenSource) ?? {}
  const item = data as DetailsItem | undefined
  // Locks a title that needs the parental code if the page was opened without asking for it.
  const [isLocked, setLocked] = useState(
    () => item !== undefined && !consumeParentalApproval(item._id) && checkAgeRating({ item, fromDetails: true }),
  )
  return (
    <ScreenWrapper style={{ flex: 1 }}>
      <View style={{ flex: 1, backgroundColor: '#000000' }}>
        {isLocked && item ? (
          <Parental
            translation="parentel_why"
            level={requiredLevelToOpen(item)}
            setShowParental={leaveDetails}
            setParentalApproved={() => setLocked(false)}
          />
        ) : (
          <TrailerProvider data={undefined} screenName={screenName} canShowTrailer={false}>
            <TrailerPlayerBody
              url={url}
              title={item?.name}
              styling={(styling as DetailsStyling | undefined) ?? NO_STYLING}
            />
          </TrailerProvider>
        )}
      </View>
    </ScreenWrapper>
  )
}

function TrailerPlayerBody({ url, ...look }: FullTrailerProps & { url: string | undefined }) {
  const trailer = useTrailerContext()
  useEffect(() => trailer.onPressTrailer(url), [trailer, url])

  // Leaves the page when the trailer has ended. The trailer starts after the first render, so the effect reads the
  // store again.
  const isFullTrailer = trailer.store(state => state.watchTrailer)
  const isCovered = useIsCovered()
  useEffect(() => {
    if (!isFullTrailer && !isCovered && !trailer.store.getState().watchTrailer) leaveDetails()
  }, [trailer, isFullTrailer, isCovered])
  return <TrailerOverlay {...look} />
}
