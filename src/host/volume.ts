// iPhones and iPads let no page set the volume. What it sets may seem to hold at first, and is undone a moment later: so
// it is tried when this is loaded, and read when somebody asks.
const trial = document.createElement('audio')
trial.volume = 0.5

export const canSetVolume = (): boolean => trial.volume === 0.5
