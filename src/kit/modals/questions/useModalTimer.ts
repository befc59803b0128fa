import { useEffect, useEffectEvent, useState } from 'react'

/** Counts down in seconds, from the value of the first render. */
export function useModalTimer({ seconds = 0, onExpire }: { seconds?: number; onExpire: () => void }) {
  const [remaining, setRemaining] = useState(seconds)
  const [total] = useState(seconds)
  const expire = useEffectEvent(onExpire)
  useEffect(() => {
    if (total <= 0) return
    let left = total
    const timer = setInterval(() => {
      left -= 1
      if (left > 0) return setRemaining(left)
      clearInterval(timer)
      expire()
    }, 1000)
    return () => clearInterval(timer)
  }, [total])
  return { remaining }
}
