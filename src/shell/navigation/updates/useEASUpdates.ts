// Checks for a new version of the application, and installs it.
import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import { areUpdatesEnabled, findNewVersion, reloadToVersion } from '../../../base/app/deployment/updates'
import { getLoadErrorKey } from '../../../base/app/requests/serviceResponse'
import { useIsCovered } from '../../../base/app/routes/page'
import { useAwaitWhileOpen } from '../../../base/app/routes/useAwaitWhileOpen'
import { updateServiceWorker } from '../../../base/host/offline/serviceWorker'
import { showToast } from '../../../kit/components/toasts/showToast'
import { setFocus } from '../../../kit/focus/focus'
import { audioStore } from '../../../services/audio/audioStore'

async function fetchNewVersion(): Promise<string | undefined> {
  const version = await findNewVersion()
  // Errors other than a timeout are ignored: on a full device, the new files can't be stored, but they can be loaded
  // from the server.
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

/** Checks for a new version when the calling page comes to the front. */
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
        // The dialog stays open until the page reloads.
        version => (version ? reloadToVersion(version) : hide()),
        error => {
          showToast(getLoadErrorKey(error), 'error')
          giveUp()
        },
      )
    return { showUpdateModal, doUpdate, hide, giveUp }
  }, [showUpdateModal, whileOffered])

  // If the check fails while the dialog is open, the dialog closes.
  const onCheckFailed = useEffectEvent(() => showUpdateModal && offer.giveUp())
  useEffect(() => {
    if (isCovered || !areUpdatesEnabled()) return
    whileOpen(findNewVersion()).then(
      version => version && !isListening() && setShown(true),
      () => onCheckFailed(),
    )
  }, [isCovered, whileOpen])

  return offer
}
