import { useEffect, useEffectEvent } from 'react'
import { onShortcut } from '../../host/input/shortcuts'
import { onShake } from '../../host/shake'
import { matchesBugReportHotkey } from '../service/trace/hotkey'

function useShakeToTrigger(handler: () => void): void {
  const shaken = useEffectEvent(handler)
  useEffect(() => onShake(() => shaken()), [])
}

/** Opens the report screen when the device is shaken, and by a shortcut of the keyboard. */
export function BugReportTrigger({ onReport }: { onReport: () => void }) {
  const report = useEffectEvent(onReport)
  useShakeToTrigger(onReport)
  useEffect(() => onShortcut(event => matchesBugReportHotkey(event) && report()), [])
  return null
}
