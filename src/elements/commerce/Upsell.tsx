// The operator's offer of a larger subscription.
import { isPagePortrait } from '../../base/host/window/pageRotation'
import { lazyDialogContent } from '../../kit/modals/lazyDialogContent'
import { ModalShell } from '../../kit/modals/ModalShell'
import type { ModalStyle } from '../../kit/styles/globalStyles'
import { useMarkOfferOpen } from '../../services/commerce/openOffer'

const UpsellCard = lazyDialogContent(async () => (await import('./upsell/UpsellCard')).UpsellCard)

type Props = { styling: ModalStyle; setShowModal: (show: boolean) => void }

export function Upsell({ styling, setShowModal }: Props) {
  const close = () => setShowModal(false)
  useMarkOfferOpen()
  const orientation = isPagePortrait() ? 'portrait' : 'landscape'
  return (
    <ModalShell onClose={close} focusKey="modal-group" backdropOpacity={0.75} closesOnOutsidePress={false}>
      <UpsellCard styling={styling} orientation={orientation} onClose={close} />
    </ModalShell>
  )
}
