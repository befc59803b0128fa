import { appStore } from '../../../base/app/stores/appStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { PayPerView } from '../../../elements/commerce/PayPerView'
import { Upsell } from '../../../elements/commerce/Upsell'
import { MiniEPG } from '../../../elements/epg/inPlayer/MiniEPG'
import { Parental } from '../../../kit/modals/parental/Parental'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import { requiredParentalLevel } from '../../../services/player/titles/gates'
import { isBroadcastType } from '../../../services/player/titles/videoTitle'
import { guideActions } from '../session/guideActions'
import { closePanel, openPanel } from '../session/panels'
import type { Session } from '../session/session'
import { approveAndStart, restartPlayer } from '../session/start'
import { switchTitle } from '../session/switchTitle'
import { MiniList } from './miniList/MiniList'
import { PanelFrame } from './PanelFrame'
import { MiniPlaylist } from './playlist/MiniPlaylist'
import { SettingsView } from './settings/SettingsView'
import { TextSizingView } from './settings/TextSizingView'

export function Panels({ session, styling }: { session: Session; styling: PlayerDescriptor }) {
  const panel = session.store(state => state.panel)
  const title = session.store(state => state.title)
  const { type, playerHandle } = session
  // Closes only this panel: its action may already have opened another one.
  const close = () => session.store.getState().panel === panel && closePanel(session)
  const playChoice = (choose: () => void) => {
    switchTitle(session, choose)
    session.controls.showControls()
  }
  switch (panel) {
    case 'settings':
      return (
        <SettingsView playerHandle={playerHandle} onClose={close} onStyle={() => openPanel(session, 'textSizing')} />
      )
    case 'textSizing':
      return <TextSizingView playerHandle={playerHandle} onClose={() => openPanel(session, 'settings')} />
    case 'miniList':
      if (session.isPlaylist) return <MiniPlaylist onHide={close} onChoose={playChoice} />
      return <MiniList type={type} styling={styling} onHide={close} onChoose={playChoice} />
    case 'channels':
      return (
        <PanelFrame aria-label={getTranslation('channels')} onClose={close}>
          <MiniEPG actions={guideActions(session)} onHide={close} />
        </PanelFrame>
      )
    case 'parental':
      return (
        title && (
          <Parental
            translation="parentel_why"
            level={requiredParentalLevel(title)}
            setShowParental={close}
            setParentalApproved={() => approveAndStart(session)}
          />
        )
      )
    case 'payPerView':
      return (
        title && (
          <PayPerView
            styling={getGlobalStyles().getModal(appStore.getState().application.theme?.modals?.payperview)}
            type={isBroadcastType(type) && type !== 'Cams' ? 'Program' : type}
            data={title.item}
            setShowModal={close}
            startContent={() => restartPlayer(session)}
          />
        )
      )
    case 'upsell':
      return (
        <Upsell
          styling={getGlobalStyles().getModal(appStore.getState().application.theme?.modals?.exit)}
          setShowModal={close}
        />
      )
    default:
      return null
  }
}
