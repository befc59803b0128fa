/** Name of the overlay host that each audio layout mounts for the player's dialogs. */
export const AUDIO_PLAYER_MODAL_HOST = 'audio-player-modal-host'
