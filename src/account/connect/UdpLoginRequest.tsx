// On a phone: a television in the same home asks for this device's account, and the viewer decides.
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useIsCovered } from '../../app/routes/page'
import { useAppStore } from '../../app/stores/appStore'
import { getTranslation } from '../../app/texts/texts'
import { Modal } from '../../modals/Modal'
import { useGlobalStyles } from '../../styles/globalStyles'
import { listenForTelevisions, type TelevisionRequest } from '../service/signInMethods/localNetworkSignIn'

/** For how long after a question no further one comes. */
const QUIET_MS = 20_000
const QUIET_AFTER_REFUSAL_MS = 5000

export function UdpLoginRequest() {
  const { getModal } = useGlobalStyles()
  const modalId = useAppStore(state => state.application.theme?.modals?.exit)
  const [request, setRequest] = useState<TelevisionRequest>()
  const quietUntil = useRef(0)
  const isAsking = useRef(false)

  const ask = useEffectEvent((heard: TelevisionRequest) => {
    if (isAsking.current || Date.now() < quietUntil.current) return
    isAsking.current = true
    quietUntil.current = Date.now() + QUIET_MS
    setRequest(heard)
  })
  // Only until the viewer first leaves the page: the next one listens for itself.
  const isCovered = useIsCovered()
  const [isHearing, setHearing] = useState(true)
  if (isCovered && isHearing) setHearing(false)
  useEffect(() => (isHearing ? listenForTelevisions(heard => ask(heard)) : undefined), [isHearing])

  if (!request) return null
  const close = (quietMs: number) => {
    isAsking.current = false
    quietUntil.current = Date.now() + quietMs
    setRequest(undefined)
  }
  const refuse = () => close(QUIET_AFTER_REFUSAL_MS)
  return (
    <Modal
      type="device_login_request"
      testID="page_modal_element"
      // With the address of the television that asks.
      subtext={`${getTranslation('device_login_request_info')} (${request.address})`}
      styling={getModal(modalId)}
      submitChoice={() => {
        request.allow()
        close(QUIET_MS)
      }}
      submitChoice2={refuse}
      setShowModal={refuse}
    />
  )
}
