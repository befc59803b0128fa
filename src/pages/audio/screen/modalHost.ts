/** Name of the overlay host for the dialogs of the audio players. */
export const AUDIO_PLAYER_MODAL_HOST = 'audio-player-modal-host'
