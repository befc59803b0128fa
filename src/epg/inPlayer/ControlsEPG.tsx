// The band of a channel's player in which the viewer sees what else is on. Looking at a channel doesn't switch to it.
import { useState, useSyncExternalStore } from 'react'
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { isPhone } from '../../app/device/platform'
import { memo } from '../../app/layout/layoutMemo'
import { s } from '../../app/layout/sizes'
import { appStore } from '../../app/stores/appStore'
import { useContentStore } from '../../app/stores/contentStore'
import { findCurrentChannelProgram } from '../../content/guide/channelProgram'
import { View } from '../../focus/primitives'
import { onSizeChange } from '../../host/window/windowSize'
import { Modal } from '../../modals/Modal'
import type { ContentItem } from '../../schemas/contentItem'
import type { PlayerDescriptor } from '../../schemas/descriptor/player'
import type { EpgProgram } from '../../schemas/epg'
import { getGlobalStyles } from '../../styles/globalStyles'
import { ChannelColumn, STRIP_HEIGHT } from './ChannelColumn'
import type { GuideActions, ProgramChoice } from './guideActions'
import { ProgramStrip } from './ProgramStrip'
import { BAR_THICKNESS } from './ScrollerWrapper'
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
  const [asked, setAsked] = useState<ProgramChoice>()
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
    else setAsked({ ...guide.choiceOf(channel), program, programs })
  }
  const answer = (play: () => void) => () => {
    setAsked(undefined)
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
      {asked && (
        <Modal
          type="live_start_mode"
          testID="playerEPG_index_modal_element"
          styling={getGlobalStyles().getModal(appStore.getState().application.theme?.modals?.recording)}
          program={asked.program}
          setShowModal={() => setAsked(undefined)}
          submitChoice={answer(() => actions.onPressPlay(asked))}
          submitChoice2={answer(() => actions.onPressPlayCatchupTV(asked, 'start'))}
        />
      )}
    </View>
  )
})

/** Two cells are in view, and the edge of a third. A phone has room for one and a half, or one when it is upright. */
function getCellWidth(): number {
  const room = innerWidth * 0.8 - 2 * s(BAR_THICKNESS)
  return Math.round(room / (!isPhone() ? 2.2 : innerHeight > innerWidth ? 1.15 : 1.5))
}
