import { useRef, useState } from 'react'
import { useAwaitWhileOpen } from '../../../base/app/routes/useAwaitWhileOpen'
import { toastStore } from '../../../base/app/stores/toastStore'

const { hideToast } = toastStore.getState()

type Work = (whileOpen: ReturnType<typeof useAwaitWhileOpen>) => Promise<void>

/** Runs the action of a button, and ignores further presses until the action has ended. */
export function useAsyncAction() {
  const [isBusy, setBusy] = useState(false)
  // A ref, not the state: a second press may come before the next render.
  const isRunning = useRef(false)
  const whileOpen = useAwaitWhileOpen()

  async function start(work: Work): Promise<void> {
    if (isRunning.current) return
    isRunning.current = true
    setBusy(true)
    // The error of the previous attempt no longer applies.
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
