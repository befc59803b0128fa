// A page that is nothing but a trailer: for one that no player of a title could find, such as a podcast episode's.
import { useEffect } from 'react'
import { useCovered } from '../../app/routes/page'
import { usePlayerStore } from '../../app/stores/playerStore'
import { ScreenWrapper } from '../../components/ScreenWrapper'
import { View } from '../../focus/primitives'
import { leaveDetails } from '../core/leaveDetails'
import { type DetailsStyling, NO_STYLING } from '../rows/rowProps'
import type { DetailsItem } from '../service/detailsItem'
import type { FullTrailerProps } from './FullTrailerLayer'
import { TrailerOverlay } from './TrailerOverlay'
import { TrailerProvider, useTrailerContext } from './TrailerProvider'

export function TrailerPlayer() {
  const { url, data, screenName = '', styling } = usePlayerStore(state => state.trailerScreenSource) ?? {}
  return (
    <ScreenWrapper style={{ flex: 1 }}>
      <View style={{ flex: 1, backgroundColor: '#000000' }}>
        <TrailerProvider data={undefined} screenName={screenName} canShowTrailer={false}>
          <TrailerPlayerBody
            url={url}
            title={(data as DetailsItem | undefined)?.name}
            styling={(styling as DetailsStyling | undefined) ?? NO_STYLING}
          />
        </TrailerProvider>
      </View>
    </ScreenWrapper>
  )
}

function TrailerPlayerBody({ url, ...look }: FullTrailerProps & { url: string | undefined }) {
  const run = useTrailerContext()
  useEffect(() => run.onPressTrailer(url), [run, url])

  // It asks the store itself: the first drawing is from before the start. A covered page leaves once it is back in front.
  const isWatched = run.store(state => state.watchTrailer)
  const isCovered = useCovered()
  useEffect(() => {
    if (!isWatched && !isCovered && !run.store.getState().watchTrailer) leaveDetails()
  }, [run, isWatched, isCovered])
  return <TrailerOverlay {...look} />
}
