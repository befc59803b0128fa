export type RecordingEntry = { program?: { s?: unknown; e?: unknown } | null }

/** `percent` can exceed 100, and is 0 without a quota. */
export function recordingUsage(hours: number, recordings: readonly RecordingEntry[] = []) {
  const lengthOf = ({ program }: RecordingEntry) => (Number(program?.e) || 0) - (Number(program?.s) || 0)
  const used = recordings.reduce((sum, recording) => sum + lengthOf(recording), 0) / 3600
  return { usedHours: Math.round(used * 100) / 100, percent: hours > 0 ? Math.round((used / hours) * 100) : 0 }
}
