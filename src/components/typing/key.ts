/** One key of an on-screen keyboard. */
export type Key = {
  /** What a press tells. */
  name: string
  label: string
  focusKey: string
  testID: string
  textID?: string
  isRecording?: boolean
  accessibilityLabel: string
  /** How many columns wide it is: one, unless it says more. */
  columns?: number
  startsRow?: boolean
  left?: string
  right?: string
}
