// Asks the viewer whether a television in the same network may use this device's account.
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { elapsedTimeMs } from '../../../base/app/clocks/deviceClock'
import { useIsCovered } from '../../../base/app/routes/page'
import { useAppStore } from '../../../base/app/stores/appStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { Modal } from '../../../kit/modals/Modal'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import {
  listenForTelevisions,
  type TelevisionRequest,
} from '../../../services/account/signInMethods/localNetworkSignIn'

/** How long requests are ignored after one was allowed. */
const IGNORE_MS = 20_000
const IGNORE_AFTER_REFUSAL_MS = 5000

export function UdpLoginRequest() {
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(state => state.application.theme?.modals?.exit)
  const [request, setRequest] = useState<TelevisionRequest>()
  const ignoredUntil = useRef(0)
  const isDialogOpen = useRef(false)

  const showRequest = useEffectEvent((newRequest: TelevisionRequest) => {
    if (isDialogOpen.current || elapsedTimeMs() < ignoredUntil.current) return
    isDialogOpen.current = true
    ignoredUntil.current = elapsedTimeMs() + IGNORE_MS
    setRequest(newRequest)
  })
  // Stops listening for good when another page covers this one.
  const isCovered = useIsCovered()
  const [isListening, setListening] = useState(true)
  if (isCovered && isListening) setListening(false)
  useEffect(
    () => (isListening ? listenForTelevisions(newRequest => showRequest(newRequest)) : undefined),
    [isListening],
  )

  if (!request) return null
  const close = (ignoreMs: number) => {
    isDialogOpen.current = false
    ignoredUntil.current = elapsedTimeMs() + ignoreMs
    setRequest(undefined)
  }
  const refuse = () => close(IGNORE_AFTER_REFUSAL_MS)
  return (
    <Modal
      type="device_login_request"
      testID="page_modal_element"
      subtext={`${getTranslation('device_login_request_info')} (${request.address})`}
      styling={getModal(modalId)}
      submitChoice={() => {
        request.allow()
        close(IGNORE_MS)
      }}
      submitChoice2={refuse}
      setShowModal={refuse}
    />
  )
}
