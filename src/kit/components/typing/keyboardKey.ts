export type KeyboardKey = {
  /** Passed to `onKey` when the key is pressed. */
  name: string
  label: string
  focusKey: string
  testID: string
  textID?: string
  isRecording?: boolean
  accessibilityLabel: string
  /** The width of the key; by default a single column. */
  columns?: number
  startsRow?: boolean
  left?: string
  right?: string
}
