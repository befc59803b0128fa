// Whether the page can set the volume. iPhones and iPads undo a change after a moment, so the result is read when it is
// needed.
const trial = document.createElement('audio')
trial.volume = 0.5

export const canSetVolume = (): boolean => trial.volume === 0.5
