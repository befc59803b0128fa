import type { Profile } from '../../../base/schemas/profiles'
import { lazyDialogContent } from '../lazyDialogContent'
import { ModalShell } from '../ModalShell'

const CodeForm = lazyDialogContent(async () => (await import('./CodeForm')).CodeForm)
export const preloadCodeForm = CodeForm.preload

export type ParentalProps = {
  /** Called after the right code was entered. This doesn't close the dialog. */
  setParentalApproved: (approved: true) => void
  setShowParental: (show: false) => void
  /** The age level to unlock (see `services/profiles/parentalLock`). */
  level: number
  /** By default, the stored profiles. */
  profiles?: readonly Profile[]
  /** Key of the text that explains why a code is needed. */
  translation: string
  bypassPlayerPortal?: boolean
}

export function Parental(props: ParentalProps) {
  const { setParentalApproved, setShowParental, bypassPlayerPortal, ...question } = props
  const close = () => setShowParental(false)
  return (
    <ModalShell onClose={close} bypassPlayerPortal={bypassPlayerPortal}>
      <CodeForm {...question} onApproved={() => setParentalApproved(true)} onClose={close} />
    </ModalShell>
  )
}
