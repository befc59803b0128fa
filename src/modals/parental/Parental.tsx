import type { Profile } from '../../schemas/profiles'
import { lazyDialogContent } from '../lazyDialogContent'
import { ModalShell } from '../ModalShell'

const CodeForm = lazyDialogContent(async () => (await import('./CodeForm')).CodeForm)
export const preloadCodeForm = CodeForm.preload

export type ParentalProps = {
  /** After a right code. The dialog stays until the caller takes it away. */
  setParentalApproved: (approved: true) => void
  setShowParental: (show: false) => void
  /** What is to be opened, as `profiles/service/parentalLock` ranks it: the code of who may see as much is right. */
  level: number
  /** The household, where it is about to change. */
  profiles?: readonly Profile[]
  /** Key of the text that says why. */
  translation: string
  bypassPlayerPortal?: boolean
}

/** Asks for the lock code. What a right one unlocks, and for how long, is the caller's business. */
export function Parental(props: ParentalProps) {
  const { setParentalApproved, setShowParental, bypassPlayerPortal, ...question } = props
  const close = () => setShowParental(false)
  return (
    <ModalShell onClose={close} bypassPlayerPortal={bypassPlayerPortal}>
      <CodeForm {...question} onApproved={() => setParentalApproved(true)} onClose={close} />
    </ModalShell>
  )
}
