// Whether the page can set the volume. iPhones and iPads undo such a change after a moment, so it is tried when this
// module is loaded, and checked when the result is needed.
const trial = document.createElement('audio')
trial.volume = 0.5

export const canSetVolume = (): boolean => trial.volume === 0.5
