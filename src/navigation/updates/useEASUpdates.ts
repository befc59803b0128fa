// Whether a new version of the application waits for the viewer, and what installs it.
import { useEffect, useMemo, useRef, useState } from 'react'
import { areUpdatesEnabled, findNewVersion, reloadInto } from '../../app/deployment/updates'
import { loadFault } from '../../app/requests/serviceAnswer'
import { useCovered } from '../../app/routes/page'
import { showToast } from '../../components/toasts/showToast'
import { setFocus } from '../../focus/focus'
import { renewOwnCode } from '../../host/offline/offlineCode'

/** Asks the server each time that the calling screen comes to the front. */
export function useEASUpdates() {
  const [showUpdateModal, setShown] = useState(false)
  const isShown = useRef(false)
  const isCovered = useCovered()

  const { show, hide, giveUp, doUpdate } = useMemo(() => {
    const show = (shown: boolean) => {
      isShown.current = shown
      setShown(shown)
    }
    const hide = () => show(false)
    // Whoever saw no dialog keeps the focus where it is.
    const giveUp = () => {
      if (isShown.current) setFocus('btn-main')
      hide()
    }
    const install = async () => {
      const version = await findNewVersion()
      if (!version) return hide()
      // On a full device the new files can't be kept, and come from the server.
      await renewOwnCode().catch(error => {
        if (error?.name === 'TimeoutError') throw error
      })
      // The dialog stays until the page goes: closing it steps back in the browser's history, which ends the reload.
      reloadInto(version)
    }
    const fail = (error: unknown) => {
      showToast(loadFault(error), 'error')
      giveUp()
    }
    return { show, hide, giveUp, doUpdate: async () => areUpdatesEnabled() && install().catch(fail) }
  }, [])

  useEffect(() => {
    if (isCovered || !areUpdatesEnabled()) return
    // An answer that comes late must not lie over the film that has been opened meanwhile.
    let isInFront = true
    findNewVersion().then(
      version => isInFront && version && show(true),
      () => isInFront && giveUp(),
    )
    return () => {
      isInFront = false
    }
  }, [isCovered, show, giveUp])

  return useMemo(() => ({ showUpdateModal, doUpdate, hide }), [showUpdateModal, doUpdate, hide])
}
