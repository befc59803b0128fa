import { useEffect, useRef, useState } from 'react'
import { toastStore } from '../../app/stores/toastStore'

/** What was wrong before may be right by now. */
const { hideToast } = toastStore.getState()

/** Runs what a button asks for, and ignores further presses until it has ended. Its work asks whether the page is still open. */
export function useOneAtATime() {
  const [isBusy, setBusy] = useState(false)
  // Not the state: a second press may come before the page is drawn again.
  const isRunning = useRef(false)
  const isOpen = useRef(true)
  useEffect(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  }, [])

  async function start(work: (isOpen: () => boolean) => Promise<void>): Promise<void> {
    if (isRunning.current) return
    isRunning.current = true
    setBusy(true)
    hideToast()
    try {
      await work(() => isOpen.current)
    } finally {
      isRunning.current = false
      setBusy(false)
    }
  }
  return { isBusy, run: (work: (isOpen: () => boolean) => Promise<void>) => void start(work) }
}
