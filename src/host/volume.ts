// Whether a page can set the volume. iPhones and iPads let none: what it sets may seem to hold at first, and is undone
// a moment later. So it is tried when this is loaded, and read when somebody asks.
const trial = document.createElement('audio')
trial.volume = 0.5

export const canSetVolume = (): boolean => trial.volume === 0.5
