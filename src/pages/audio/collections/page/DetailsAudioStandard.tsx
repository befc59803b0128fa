// The page of an album, a podcast, an audiobook or an operator's playlist.
import { useState } from 'react'
import { isPhone } from '../../../../base/app/device/platform'
import { findContentAdapter } from '../../../../base/app/items/contentAdapters'
import { useCurrentScreenName } from '../../../../base/app/routes/currentScreen'
import { DetailsFailure } from '../../../details/core/DetailsFailure'
import { DetailsLoading } from '../../../details/core/DetailsLoading'
import type { DetailsPresentationProps } from '../../../details/core/presentation'
import { useDetailsSharedValues } from '../../../details/core/useDetailsSharedValues'
import { NO_STYLING } from '../../../details/rows/rowProps'
import { PhoneCollectionPage } from '../phone/PhoneCollectionPage'
import { getAudioUnits } from './collectionFacts'
import { WideCollectionPage } from './WideCollectionPage'

export function DetailsAudioStandard(props: DetailsPresentationProps) {
  const { styling, episodeId, isFromSocialSharing, socialScreenName } = props
  const routeName = useCurrentScreenName()
  // A name from the props replaces the route's name. The result is used to find the content
  // adapter, to load the title and to render the page.
  const screenName = socialScreenName ?? routeName
  // Fixed at the first render: a later change of the prop or of the navigation state doesn't turn
  // this page into that of another title.
  const [contentId] = useState(() => props.contentId ?? selectedId(screenName))
  const { title, failure } = useDetailsSharedValues(contentId, screenName)
  // Must come before the check for the collection, as a failure without a title would otherwise
  // look like endless loading.
  if (failure) return <DetailsFailure text={failure} />
  const collection = title?.data
  if (!collection) return <DetailsLoading />
  // Only missing units are rejected. An empty array is truthy, so such a collection still gets its
  // page.
  if (!getAudioUnits(collection)) return <DetailsFailure text="no_content" />
  const page = { collection, screenName, styling: styling ?? NO_STYLING, isPreview: isFromSocialSharing }
  return isPhone() ? <PhoneCollectionPage {...page} /> : <WideCollectionPage {...page} episodeId={episodeId} />
}

/**
 * Undefined if the screen has no adapter or no item is selected.
 */
const selectedId = (screenName: string) => findContentAdapter(screenName)?.getNavState().item?._id
