import { useEffect, useEffectEvent } from 'react'
import { onShortcut } from '../../../base/host/input/shortcuts'
import { onShake } from '../../../base/host/shake'
import { matchesBugReportHotkey } from '../../../services/diagnostics/trace/hotkey'

function useShakeToTrigger(handler: () => void): void {
  const onShaken = useEffectEvent(handler)
  useEffect(() => onShake(() => onShaken()), [])
}

export function BugReportTrigger({ onReport }: { onReport: () => void }) {
  const report = useEffectEvent(onReport)
  useShakeToTrigger(onReport)
  useEffect(() => onShortcut(event => matchesBugReportHotkey(event) && report()), [])
  return null
}
