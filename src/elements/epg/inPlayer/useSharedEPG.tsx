// The logic that the programme strip and the mini guide have in common.
import { Suspense, useEffect, useMemo, useState } from 'react'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { filterAgeRatings } from '../../../base/app/items/ageRating'
import { screenPartRegistry } from '../../../base/app/registries'
import { contentStore, getChannelBundles, useContentStore } from '../../../base/app/stores/contentStore'
import { useEpgStore } from '../../../base/app/stores/epgStore'
import { uiStore } from '../../../base/app/stores/uiStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { ErrorBoundary } from '../../../kit/focus/ErrorBoundary'
import { guideOfChannel } from '../../../services/content/guide/guideOfChannel'
import { onAirIndex } from '../../../services/content/guide/onAir'
import { suspendAutoHide } from '../../../services/player/controlsAutoHide'
import type { ChannelChoice, GuideActions, ProgramChoice, ProgramModalProps } from './guideActions'

const NO_PROGRAMS: EpgProgram[] = []

/** `initialChannel` is selected on mount, and again when its `_id` changes. */
export function useSharedEPG(actions: GuideActions, initialChannel?: ContentItem | null) {
  const [{ channels, categoryIndex }, setList] = useState(() => {
    const { itemList, categoryIndex } = contentStore.getState().channelNav
    return { channels: filterAgeRatings(itemList), categoryIndex }
  })
  const [channelSelected, onPressChannel] = useState(initialChannel ?? undefined)
  const [initialId, setInitialId] = useState(initialChannel?._id)
  if (initialChannel?._id !== initialId) {
    setInitialId(initialChannel?._id)
    onPressChannel(initialChannel ?? undefined)
  }

  const playingId = useContentStore(({ channelNav }) => channelNav.item?._id)
  const playingProgramId = useContentStore(({ channelNav }) =>
    channelNav.item?._id === channelSelected?._id ? channelNav.program?.i : undefined,
  )
  const programs = useEpgStore(
    ({ epgTv }) => (channelSelected && guideOfChannel(epgTv, channelSelected._id)?.epg) ?? NO_PROGRAMS,
  )
  // On a channel that isn't playing, this index doesn't follow the clock: the end of a programme must not move a
  // selection that the viewer has changed.
  const programSelectedIndex = useMemo(() => {
    const playing = playingProgramId ? programs.findIndex(({ i }) => i === playingProgramId) : -1
    return playing >= 0 ? playing : onAirIndex(programs, serviceTimeSeconds())
  }, [programs, playingProgramId])

  const [details, setDetails] = useState<ProgramChoice>()
  const modalIsShown = details !== undefined
  useEffect(() => {
    if (!modalIsShown) return
    const release = suspendAutoHide()
    uiStore.setState({ showProgramDetails: true })
    return () => {
      release()
      uiStore.setState({ showProgramDetails: false })
    }
  }, [modalIsShown])

  const choiceOf = (channel: ContentItem): ChannelChoice => ({ channel, channels, categoryIndex })
  const highlightedId = channelSelected?._id ?? playingId
  return {
    channels,
    categoryIndex,
    /** Index of the selected channel, or else of the playing one. -1 if it isn't in the list. */
    channelListIndex: channels.findIndex(({ _id }) => _id === highlightedId),
    channelSelected,
    channelEpgSelected: programs,
    /** Index of the programme that is playing, or else of the one on air. -1 if neither is in the list. */
    programSelectedIndex,
    ProgramModal: details && <Details {...actions} choice={details} closeModal={() => setDetails(undefined)} />,
    choiceOf,
    onPressChannel,
    onPressCategory(index: number) {
      setList({ channels: filterAgeRatings(getChannelBundles().categories[index]?.items), categoryIndex: index })
      onPressChannel(undefined)
    },
    showDetails: (program: EpgProgram) =>
      channelSelected && setDetails({ ...choiceOf(channelSelected), program, programs }),
  }
}

function Details(props: ProgramModalProps) {
  const ProgramModal = screenPartRegistry.get('ProgramModal')
  return (
    <ErrorBoundary level="overlay" onError={props.closeModal}>
      <Suspense>{ProgramModal && <ProgramModal {...props} />}</Suspense>
    </ErrorBoundary>
  )
}
