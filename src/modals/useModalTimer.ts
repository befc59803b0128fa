import { useEffect, useState } from 'react'

/** Counts whole seconds down, once for each time that a dialog is shown. Without `seconds` it never ends. */
export function useModalTimer({ seconds = 0, onExpire }: { seconds?: number; onExpire: () => void }) {
  const [remaining, setRemaining] = useState(seconds)
  useEffect(() => {
    if (seconds <= 0) return
    let left = seconds
    const timer = setInterval(() => {
      left -= 1
      if (left > 0) return setRemaining(left)
      clearInterval(timer)
      onExpire()
    }, 1000)
    return () => clearInterval(timer)
  }, [])
  return { remaining }
}
