// Whether a new version of the application waits for the viewer, and what installs it.
import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import { areUpdatesEnabled, findNewVersion, reloadToVersion } from '../../app/deployment/updates'
import { getLoadErrorKey } from '../../app/requests/serviceResponse'
import { useIsCovered } from '../../app/routes/page'
import { useAwaitWhileOpen } from '../../app/routes/useAwaitWhileOpen'
import { audioStore } from '../../audio/service/audioStore'
import { showToast } from '../../components/toasts/showToast'
import { setFocus } from '../../focus/focus'
import { updateServiceWorker } from '../../host/offline/serviceWorker'

async function fetchNewVersion(): Promise<string | undefined> {
  const version = await findNewVersion()
  // On a full device the new files can't be kept, and come from the server.
  if (version) {
    await updateServiceWorker().catch(error => {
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
  const whileOffered = useAwaitWhileOpen(showUpdateModal)
  const whileOpen = useAwaitWhileOpen()
  const isCovered = useIsCovered()

  const offer = useMemo(() => {
    const hide = () => setShown(false)
    const giveUp = () => {
      setFocus('btn-main')
      hide()
    }
    const doUpdate = () =>
      whileOffered(fetchNewVersion()).then(
        // The dialog stays until the page goes: closing it steps back in the browser's history, which ends the reload.
        version => (version ? reloadToVersion(version) : hide()),
        error => {
          showToast(getLoadErrorKey(error), 'error')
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
