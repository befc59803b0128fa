// Playing what the viewer has picked in the strip or the mini guide.
import { getContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { playerStore } from '../../app/stores/playerStore'
import { findProgramIndex } from '../../content/guide/programDetails'
import { findChannelPosition } from '../../content/playback/channelList'
import type { ChannelChoice, GuideActions } from '../../epg/inPlayer/guideActions'
import { snapshotNavState } from '../service/titles/videoTitle'
import type { Session } from './session'
import { startPlayer, stopPlayer } from './start'
import { switchTitle } from './switchTitle'

function nameChannel({ channel, channels, categoryIndex }: ChannelChoice): void {
  const itemIndex = channels.findIndex(({ _id }) => _id === channel._id)
  const place = itemIndex < 0 ? findChannelPosition(channel._id) : { itemList: channels, itemIndex, categoryIndex }
  getContentAdapter('Channels').setNavState({ item: channel, ...place })
}

/** Whether the channel shows what is on air. One that can be paused may be behind. */
function isOn({ type, store, playerHandle }: Session, channelId: string): boolean {
  const { title, isPlayerReady, error } = store.getState()
  const isPlaying = isPlayerReady && !error && !playerHandle.current?.paused
  return type === 'Channels' && title?.item._id === channelId && isPlaying && !playerStore.getState().seekingEnabled
}

export const guideActions = (session: Session): GuideActions => ({
  onPressPlay(choice) {
    if (isOn(session, choice.channel._id)) {
      nameChannel(choice)
      session.restoreNavState = snapshotNavState(session.type)
      session.store.setState({ panel: undefined })
    } else switchTitle(session, () => nameChannel(choice))
    session.controls.showControls()
  },

  onPressPlayCatchupTV(choice, startType) {
    const { program, programs: programList } = choice
    const programIndex = findProgramIndex(programList, program)
    stopPlayer(session)
    nameChannel(choice)
    getContentAdapter('Channels').setNavState({ program, programList, programIndex, programListIndex: programIndex })
    if (session.type !== 'CatchupTV') return Navigation.replace(ScreenNames.CatchupTV_Player, { startType })
    session.startType = startType
    void startPlayer(session)
  },

  onPressPlayRecording({ channel, program }) {
    stopPlayer(session)
    getContentAdapter('Recordings').setNavState({ channel, program, programIndex: 0 })
    Navigation.replace(ScreenNames.Recording_Player)
  },
})
