// How costly the focus may look: a slow device shows it by a border and jumps instead of gliding.

type PerfConfig = {
  scrollAnimation: 'spring' | 'timed' | 'instant'
  focusAnimator: 'scale' | 'border'
  focusBorderColor?: string
}

let config: PerfConfig = { scrollAnimation: 'spring', focusAnimator: 'scale' }

export const getPerfConfig = (): PerfConfig => config

export function setPerfConfig(patch: Partial<PerfConfig>): void {
  config = { ...config, ...patch }
}
