// A page that is nothing but a trailer: for one that no player of a title could find, such as a podcast episode's.
import { useEffect, useState } from 'react'
import { checkAgeRating } from '../../app/items/ageRating'
import { useIsCovered } from '../../app/routes/page'
import { usePlayerStore } from '../../app/stores/playerStore'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { View } from '../../focus/primitives'
import { Parental } from '../../modals/parental/Parental'
import { consumeParentalApproval } from '../../player/service/parentalApproval'
import { levelToOpen } from '../../profiles/service/parentalLock'
import { leaveDetails } from '../core/leaveDetails'
import { type DetailsStyling, NO_STYLING } from '../rows/rowProps'
import type { DetailsItem } from '../service/detailsItem'
import type { FullTrailerProps } from './FullTrailerLayer'
import { TrailerOverlay } from './TrailerOverlay'
import { TrailerProvider, useTrailerContext } from './TrailerProvider'

export function TrailerPlayer() {
  const { url, data, screenName = '', styling } = usePlayerStore(state => state.trailerScreenSource) ?? {}
  const item = data as DetailsItem | undefined
  // A card can't ask for the code itself.
  const [isLocked, setLocked] = useState(
    () => item !== undefined && !consumeParentalApproval(item._id) && checkAgeRating({ item, fromDetails: true }),
  )
  return (
    <ScreenWrapper style={{ flex: 1 }}>
      <View style={{ flex: 1, backgroundColor: '#000000' }}>
        {isLocked && item ? (
          <Parental
            translation="parentel_why"
            level={levelToOpen(item)}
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
  const run = useTrailerContext()
  useEffect(() => run.onPressTrailer(url), [run, url])

  // It asks the store itself: the first drawing is from before the start. A covered page leaves once it is back in front.
  const isWatched = run.store(state => state.watchTrailer)
  const isCovered = useIsCovered()
  useEffect(() => {
    if (!isWatched && !isCovered && !run.store.getState().watchTrailer) leaveDetails()
  }, [run, isWatched, isCovered])
  return <TrailerOverlay {...look} />
}
