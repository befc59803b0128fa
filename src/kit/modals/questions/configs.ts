// Dialogs with a question or a message: their texts and buttons.
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faTriangleExclamation } from '@fortawesome/free-solid-svg-icons/faTriangleExclamation'
import { faTv } from '@fortawesome/free-solid-svg-icons/faTv'

/**
 * Each variant needs its entry in `BANNER_VARIANTS`, where the banner looks up its colours and
 * icon.
 */
export type BannerVariant = 'info' | 'success' | 'error'
/**
 * What a button or the end of a countdown reports to the caller's `onAction`. The caller gives
 * these names their effect, so `submit2` is simply a second choice next to `submit`.
 */
export type ModalAction = 'close' | 'submit' | 'submit2'
export type ModalButtonSpec = {
  /**
   * Also identifies the button within its dialog, for React and for the focus, so it has to be
   * unique there.
   */
  labelKey: string
  action: ModalAction
  /** The button ignores OK right after the dialog has opened, which was probably meant for the page below. */
  guarded?: boolean
}

/**
 * Describes a dialog as plain data. A layout reads just the fields it knows and ignores the others
 * without an error: a `banner` shows up in `status` and `countdown`, but not in `confirmation`.
 */
export type ModalConfig = {
  /**
   * Each name has a component of the same name in `MODAL_LAYOUTS`.
   */
  layout: 'confirmation' | 'status' | 'countdown' | 'program-confirm' | 'choice'
  /** Screen readers may read the title even if the dialog doesn't show it. */
  titleKey: string
  /**
   * In a `confirmation`, the caller's `subtext` goes before this one. The `program-confirm` layout
   * doesn't show it.
   */
  subtextKey?: string
  /** Without a `textKey`, the banner shows the caller's `error`. */
  banner?: { textKey?: string; variant: BannerVariant }
  /** In reading order. The first one gets the focus. */
  buttons: readonly ModalButtonSpec[]
  /** The action at the end of the countdown. */
  expiry?: ModalAction
  /** Shows the caller's programme instead of the title. */
  showProgram?: boolean
  /**
   * Takes effect through the banner, whose icon it replaces, so it does nothing without one.
   */
  showSpinner?: boolean
  /**
   * Centres the title and the subtext of a `confirmation`.
   */
  centerContent?: boolean
  centerIcon?: IconDefinition
  /**
   * Read by the `choice` layout. It leaves out the subtext as well, not just the visible title.
   */
  hideTitle?: boolean
  /** Text key of a notice with a bell icon, above the programme. */
  noticeKey?: string
}

/**
 * Without `as const`, `action` would be typed as any string, and the dialogs that use this button
 * would no longer match `ModalConfig`.
 */
const cancel = { labelKey: 'cancel', action: 'close' } as const

/**
 * `satisfies` checks each entry but keeps the exact names of the dialogs in the type. The order of
 * the buttons decides what an immediate OK does: in `delete_profile` it cancels, whereas in
 * `remove_download` the removing button comes first and is `guarded`. The end of a countdown is
 * independent of that order: `exit` focuses `yes` but closes by itself, and `sleeptimer`, which
 * has no buttons, submits.
 */
export const MODAL_CONFIGS = {
  exit: {
    layout: 'countdown',
    titleKey: 'exit_app_title',
    banner: { textKey: 'exit_modal_info', variant: 'info' },
    buttons: [
      { labelKey: 'yes', action: 'submit' },
      { labelKey: 'no', action: 'close' },
    ],
    expiry: 'close',
  },
  delete_profile: {
    layout: 'confirmation',
    titleKey: 'delete_profile_title',
    subtextKey: 'delete_profile_info',
    buttons: [cancel, { labelKey: 'delete', action: 'submit' }],
  },
  remove_device: {
    layout: 'confirmation',
    titleKey: 'remove_device',
    buttons: [cancel, { labelKey: 'remove', action: 'submit' }],
  },
  remove_download: {
    layout: 'confirmation',
    titleKey: 'remove',
    buttons: [{ labelKey: 'remove', action: 'submit', guarded: true }, cancel],
    centerContent: true,
  },
  failed_download: {
    layout: 'confirmation',
    titleKey: 'error',
    buttons: [{ labelKey: 'download', action: 'submit2' }, { labelKey: 'remove', action: 'submit' }, cancel],
    centerContent: true,
  },
  cellular_download: {
    layout: 'confirmation',
    titleKey: 'cellular_download_disabled',
    subtextKey: 'cellular_download_message',
    buttons: [cancel],
    centerContent: true,
    centerIcon: faTriangleExclamation,
  },
  affinity_opt_in: {
    layout: 'confirmation',
    titleKey: 'personalized_ordering',
    subtextKey: 'personalized_ordering_optin',
    buttons: [
      { labelKey: 'no', action: 'close' },
      { labelKey: 'yes', action: 'submit' },
    ],
  },
  device_login_request: {
    layout: 'confirmation',
    titleKey: 'device_login_request',
    subtextKey: 'device_login_request_info',
    buttons: [
      { labelKey: 'back', action: 'submit2' },
      { labelKey: 'allow', action: 'submit' },
    ],
    centerIcon: faTv,
  },
  recording: {
    layout: 'program-confirm',
    titleKey: 'record_program',
    buttons: [cancel, { labelKey: 'plan_recording', action: 'submit' }],
  },
  reminder: {
    layout: 'program-confirm',
    titleKey: 'remind_program',
    buttons: [cancel, { labelKey: 'set_reminder', action: 'submit' }],
  },
  reminder_start: {
    layout: 'program-confirm',
    titleKey: 'reminder_start',
    noticeKey: 'reminder_start_title',
    buttons: [
      { ...cancel, guarded: true },
      { labelKey: 'watch_now', action: 'submit' },
    ],
  },
  recording_waiting: {
    layout: 'status',
    titleKey: 'record_program',
    banner: { textKey: 'recording_waiting', variant: 'info' },
    buttons: [],
    showProgram: true,
    showSpinner: true,
  },
  error: {
    layout: 'status',
    titleKey: 'login_error',
    banner: { variant: 'error' },
    buttons: [{ labelKey: 'close', action: 'close' }],
  },
  catalogue_missing: {
    layout: 'confirmation',
    titleKey: 'error_outage',
    buttons: [
      { labelKey: 'refresh', action: 'submit', guarded: true },
      { labelKey: 'close', action: 'close' },
    ],
  },
  network_status_changed: {
    layout: 'status',
    titleKey: 'network_status_changed',
    banner: { textKey: 'network_reload_needed', variant: 'info' },
    buttons: [{ labelKey: 'restart', action: 'submit' }],
  },
  sleeptimer: {
    layout: 'countdown',
    titleKey: 'sleeptimer',
    subtextKey: 'sleeptimer_info',
    banner: { textKey: 'sleeptimer_infos', variant: 'info' },
    buttons: [],
    expiry: 'submit',
  },
  live_start_mode: {
    layout: 'choice',
    titleKey: 'live_start_mode',
    buttons: [
      { labelKey: 'play_live', action: 'submit' },
      { labelKey: 'play_from_start', action: 'submit2' },
    ],
    hideTitle: true,
  },
  leaving_audioplayer: {
    layout: 'choice',
    titleKey: 'leaving_audioplayer',
    buttons: [
      { labelKey: 'continue_listening', action: 'submit2' },
      { labelKey: 'stop_playing', action: 'submit' },
    ],
  },
  leaving_feedsplayer: {
    layout: 'choice',
    titleKey: 'leaving_feedsplayer',
    buttons: [
      { labelKey: 'continue_listening', action: 'submit2' },
      { labelKey: 'stop_playing', action: 'submit' },
    ],
  },
} as const satisfies Record<string, ModalConfig>
