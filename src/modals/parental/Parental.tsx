import type { CodeHolder } from '../../profiles/service/parentalLock'
import { lazyDialogContent } from '../lazyDialogContent'
import { ModalShell } from '../ModalShell'

const CodeForm = lazyDialogContent(async () => (await import('./CodeForm')).CodeForm)
export const preloadCodeForm = CodeForm.preload

export type ParentalProps = {
  /** After a right code. The dialog stays until the caller takes it away. */
  setParentalApproved: (approved: true) => void
  setShowParental: (show: false) => void
  /** The profile that is to be opened, or all whose code will do; without one, the current profile's is asked for. */
  profile?: CodeHolder | readonly CodeHolder[]
  /** Key of the text that says why. */
  translation: string
  bypassPlayerPortal?: boolean
}

/** Asks for the lock code. What a right one unlocks, and for how long, is the caller's business. */
export function Parental(props: ParentalProps) {
  const { setParentalApproved, setShowParental, profile, translation, bypassPlayerPortal } = props
  const close = () => setShowParental(false)
  return (
    <ModalShell onClose={close} bypassPlayerPortal={bypassPlayerPortal}>
      <CodeForm {...{ profile, translation }} onApproved={() => setParentalApproved(true)} onClose={close} />
    </ModalShell>
  )
}
