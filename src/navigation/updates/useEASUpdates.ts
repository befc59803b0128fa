// Whether a new version of the application waits for the viewer, and what installs it.
import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import { areUpdatesEnabled, findNewVersion, reloadInto } from '../../app/deployment/updates'
import { loadFault } from '../../app/requests/serviceAnswer'
import { useCovered } from '../../app/routes/page'
import { useWhileOpen } from '../../app/routes/whileOpen'
import { audioStore } from '../../audio/service/audioStore'
import { showToast } from '../../components/toasts/showToast'
import { setFocus } from '../../focus/focus'
import { renewOwnCode } from '../../host/offline/offlineCode'

async function fetchNewVersion(): Promise<string | undefined> {
  const version = await findNewVersion()
  // On a full device the new files can't be kept, and come from the server.
  if (version) {
    await renewOwnCode().catch(error => {
      if (error?.name === 'TimeoutError') throw error
    })
  }
  return version
}

const isListening = () => {
  const { type, paused } = audioStore.getState()
  return type !== undefined && !paused
}

/** Asks the server each time that the calling screen comes to the front. Who listens to something is asked another time. */
export function useEASUpdates() {
  const [showUpdateModal, setShown] = useState(false)
  const whileOffered = useWhileOpen(showUpdateModal)
  const whileOpen = useWhileOpen()
  const isCovered = useCovered()

  const offer = useMemo(() => {
    const hide = () => setShown(false)
    const giveUp = () => {
      setFocus('btn-main')
      hide()
    }
    const doUpdate = () =>
      whileOffered(fetchNewVersion()).then(
        // The dialog stays until the page goes: closing it steps back in the browser's history, which ends the reload.
        version => (version ? reloadInto(version) : hide()),
        error => {
          showToast(loadFault(error), 'error')
          giveUp()
        },
      )
    return { showUpdateModal, doUpdate, hide, giveUp }
  }, [showUpdateModal, whileOffered])

  // Whoever sees no dialog keeps the focus where it is.
  const lose = useEffectEvent(() => showUpdateModal && offer.giveUp())
  useEffect(() => {
    if (isCovered || !areUpdatesEnabled()) return
    whileOpen(findNewVersion()).then(
      version => version && !isListening() && setShown(true),
      () => lose(),
    )
  }, [isCovered, whileOpen])

  return offer
}
