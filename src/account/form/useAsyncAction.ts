import { useRef, useState } from 'react'
import { useAwaitWhileOpen } from '../../app/routes/useAwaitWhileOpen'
import { toastStore } from '../../app/stores/toastStore'

/** What was wrong before may be right by now. */
const { hideToast } = toastStore.getState()

type Work = (whileOpen: ReturnType<typeof useAwaitWhileOpen>) => Promise<void>

/** Runs what a button asks for, and ignores further presses until it has ended. Its work awaits answers `whileOpen`. */
export function useAsyncAction() {
  const [isBusy, setBusy] = useState(false)
  // Not the state: a second press may come before the page is drawn again.
  const isRunning = useRef(false)
  const whileOpen = useAwaitWhileOpen()

  async function start(work: Work): Promise<void> {
    if (isRunning.current) return
    isRunning.current = true
    setBusy(true)
    hideToast()
    try {
      await work(whileOpen)
    } finally {
      isRunning.current = false
      setBusy(false)
    }
  }
  return { isBusy, run: (work: Work) => void start(work) }
}
