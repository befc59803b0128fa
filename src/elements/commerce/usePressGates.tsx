// The dialogs that may come between a press and its effect: parental code, larger subscription, purchase.
import { type ReactNode, useState } from 'react'
import { appStore } from '../../base/app/stores/appStore'
import type { ContentItem } from '../../base/schemas/contentItem'
import { Parental } from '../../kit/modals/parental/Parental'
import { getGlobalStyles } from '../../kit/styles/globalStyles'
import { dropParentalApproval, markParentalApproved } from '../../services/player/parentalApproval'
import { requiredLevelToOpen } from '../../services/profiles/parentalLock'
import { PayPerView } from './PayPerView'
import { Upsell } from './Upsell'

export type PressGates = {
  /** Calls `goOn` after the right parental code. */
  askCode(goOn: () => void, item: ContentItem): void
  offerUpsell(): void
  /** `type`: a content type, "Program", or the name of a screen. */
  offerPurchase(item: ContentItem, type: string, onBought?: () => void): void
}

type Gate =
  | { kind: 'code'; goOn: () => void; item: ContentItem }
  | { kind: 'upsell' }
  | { kind: 'purchase'; item: ContentItem; type: string; onBought?: () => void }

/** The caller must render `dialog`. */
export function usePressGates(): { gates: PressGates; dialog: ReactNode } {
  const [gate, setGate] = useState<Gate>()
  const [gates] = useState((): PressGates => {
    const offer = (next: Gate) => {
      dropParentalApproval()
      setGate(next)
    }
    return {
      askCode: (goOn, item) => setGate({ kind: 'code', goOn, item }),
      offerUpsell: () => offer({ kind: 'upsell' }),
      offerPurchase: (item, type, onBought) => offer({ kind: 'purchase', item, type, onBought }),
    }
  })
  // Closes this dialog, but not another one that has replaced it.
  const close = () => setGate(open => (open === gate ? undefined : open))
  return { gates, dialog: gate && <GateDialog gate={gate} close={close} /> }
}

export function GateDialog({ gate, close }: { gate: Gate; close: () => void }) {
  const { modals } = appStore.getState().application.theme ?? {}
  const { getModal } = getGlobalStyles()
  switch (gate.kind) {
    case 'code':
      return (
        <Parental
          translation="parentel_why"
          level={requiredLevelToOpen(gate.item)}
          setShowParental={close}
          setParentalApproved={() => {
            close()
            markParentalApproved(gate.item._id)
            gate.goOn()
          }}
        />
      )
    case 'upsell':
      return <Upsell styling={getModal(modals?.exit)} setShowModal={close} />
    case 'purchase':
      return (
        <PayPerView
          styling={getModal(modals?.payperview)}
          type={gate.type}
          data={gate.item}
          setShowModal={close}
          startContent={() => {
            close()
            gate.onBought?.()
          }}
        />
      )
  }
}
