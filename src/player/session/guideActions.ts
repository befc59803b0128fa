// Playing what the viewer has picked in the strip or the mini guide.
import { getContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { findProgramIndex } from '../../content/guide/programDetails'
import { findChannelPlace } from '../../content/playback/channelList'
import type { ChannelChoice, GuideActions } from '../../epg/inPlayer/guideActions'
import { playInstead } from './moveOn'
import type { Session } from './session'
import { startPlayer, stopPlayer } from './start'

function nameChannel({ channel, channels, categoryIndex }: ChannelChoice): void {
  const itemIndex = channels.findIndex(({ _id }) => _id === channel._id)
  const place = itemIndex < 0 ? findChannelPlace(channel._id) : { itemList: channels, itemIndex, categoryIndex }
  getContentAdapter('Channels').setNavState({ item: channel, ...place })
}

export const guideActions = (session: Session): GuideActions => ({
  onPressPlay(choice) {
    playInstead(session, () => nameChannel(choice))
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
