// The strip in a channel's player with the channels, and with the programmes of the selected one.
import { useState, useSyncExternalStore } from 'react'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { isPhone } from '../../../base/app/device/platform'
import { memo } from '../../../base/app/layout/layoutMemo'
import { s } from '../../../base/app/layout/sizes'
import { appStore } from '../../../base/app/stores/appStore'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { onSizeChange } from '../../../base/host/window/windowSize'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import type { EpgProgram } from '../../../base/schemas/epg'
import { View } from '../../../kit/focus/primitives'
import { Modal } from '../../../kit/modals/Modal'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import { findCurrentChannelProgram } from '../../../services/content/guide/channelProgram'
import { ChannelColumn, STRIP_HEIGHT } from './ChannelColumn'
import type { GuideActions, ProgramChoice } from './guideActions'
import { ProgramStrip } from './ProgramStrip'
import { SCROLL_ARROW_THICKNESS } from './ScrollerWrapper'
import { adjacentChannelIndex, pressOutcome } from './stripRules'
import { useSharedEPG } from './useSharedEPG'

type Props = {
  styling: PlayerDescriptor
  actions: GuideActions
  onEnteredChange: (isEntered: boolean) => void
  resetControlsTimeout: () => void
}

export const ControlsEPG = memo(function ControlsEPG(props: Props) {
  const { styling, actions, onEnteredChange, resetControlsTimeout } = props
  const playing = useContentStore(({ channelNav }) => channelNav.item)
  const guide = useSharedEPG(actions, playing)
  const { channels, channelListIndex, channelSelected: channel, channelEpgSelected: programs } = guide
  const [startRequest, setStartRequest] = useState<ProgramChoice>()
  const cellWidth = useSyncExternalStore(onSizeChange, getCellWidth)
  if (!channel) return null

  const select = (index: number) => channels[index] && guide.onPressChannel(channels[index])
  const tap = (tapped: ContentItem) => {
    if (findCurrentChannelProgram(tapped).programList.length > 0) guide.onPressChannel(tapped)
    else actions.onPressPlay(guide.choiceOf(tapped))
  }
  const onPressProgram = (program: EpgProgram | undefined) => {
    const outcome = pressOutcome({ channel, program, now: serviceTimeSeconds() })
    if (!program || outcome === 'live') actions.onPressPlay(guide.choiceOf(channel))
    else if (outcome === 'details') guide.showDetails(program)
    else setStartRequest({ ...guide.choiceOf(channel), program, programs })
  }
  const closeAndPlay = (play: () => void) => () => {
    setStartRequest(undefined)
    play()
  }
  return (
    <View
      testID="playerEPG_index_view_container"
      style={{ flexDirection: 'row', gap: s(5), height: s(STRIP_HEIGHT), marginBottom: s(6) }}
    >
      <ChannelColumn
        channels={channels}
        index={channelListIndex}
        onSelect={select}
        onTap={tap}
        resetControlsTimeout={resetControlsTimeout}
      />
      <ProgramStrip
        {...{ channel, programs, cellWidth, onPressProgram, onEnteredChange, resetControlsTimeout }}
        programSelectedIndex={guide.programSelectedIndex}
        color={styling.texts?.subtext_color || '#ffffff'}
        changeChannel={step => select(adjacentChannelIndex(channelListIndex, step, channels.length))}
      />
      {guide.ProgramModal}
      {startRequest && (
        <Modal
          type="live_start_mode"
          testID="playerEPG_index_modal_element"
          styling={getGlobalStyles().getModal(appStore.getState().application.theme?.modals?.recording)}
          program={startRequest.program}
          setShowModal={() => setStartRequest(undefined)}
          submitChoice={closeAndPlay(() => actions.onPressPlay(startRequest))}
          submitChoice2={closeAndPlay(() => actions.onPressPlayCatchupTV(startRequest, 'start'))}
        />
      )}
    </View>
  )
})

/** The width at which the strip shows about two cells, and fewer on phones. */
function getCellWidth(): number {
  const availableWidth = innerWidth * 0.8 - 2 * s(SCROLL_ARROW_THICKNESS)
  return Math.round(availableWidth / (!isPhone() ? 2.2 : innerHeight > innerWidth ? 1.15 : 1.5))
}
