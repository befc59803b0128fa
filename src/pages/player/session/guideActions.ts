// Plays what the viewer chooses in the programme strip or the mini guide.
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { playerStore } from '../../../base/app/stores/playerStore'
import type { ChannelChoice, GuideActions } from '../../../elements/epg/inPlayer/guideActions'
import { findProgramIndex } from '../../../services/content/guide/programDetails'
import { findChannelSiblings } from '../../../services/content/playback/channelList'
import { snapshotNavState } from '../../../services/player/titles/videoTitle'
import type { Session } from './session'
import { startPlayer, stopPlayer } from './start'
import { switchTitle } from './switchTitle'

function selectChannel({ channel, channels, categoryIndex }: ChannelChoice): void {
  const itemIndex = channels.findIndex(({ _id }) => _id === channel._id)
  const listPosition =
    itemIndex < 0 ? findChannelSiblings(channel._id) : { itemList: channels, itemIndex, categoryIndex }
  getContentAdapter('Channels').setNavState({ item: channel, ...listPosition })
}

/** False for a channel that can be paused (`seekingEnabled`): the viewer may be behind the live edge. */
function isPlayingLive({ type, store, playerHandle }: Session, channelId: string): boolean {
  const { title, isPlayerReady, error } = store.getState()
  const isPlaying = isPlayerReady && !error && !playerHandle.current?.paused
  return type === 'Channels' && title?.item._id === channelId && isPlaying && !playerStore.getState().seekingEnabled
}

export const guideActions = (session: Session): GuideActions => ({
  onPressPlay(choice) {
    if (isPlayingLive(session, choice.channel._id)) {
      selectChannel(choice)
      session.viewing.restoreNavState = snapshotNavState(session.type)
      session.store.setState({ panel: undefined })
    } else switchTitle(session, () => selectChannel(choice))
    session.controls.showControls()
  },

  onPressPlayCatchupTV(choice, startType) {
    const { program, programs: programList } = choice
    const programIndex = findProgramIndex(programList, program)
    stopPlayer(session)
    selectChannel(choice)
    getContentAdapter('Channels').setNavState({ program, programList, programIndex })
    if (session.type !== 'CatchupTV') return Navigation.replace(ScreenNames.CatchupTV_Player, { startType })
    void startPlayer(session, startType === 'start')
  },

  onPressPlayRecording({ channel, program }) {
    stopPlayer(session)
    getContentAdapter('Recordings').setNavState({ channel, program, programIndex: 0 })
    Navigation.replace(ScreenNames.Recording_Player)
  },
})
