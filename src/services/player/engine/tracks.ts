import { getTranslation } from '../../../base/app/texts/texts'
import type { PlayerTrack } from '../media/mediaTypes'

export const DISABLE_SUBTITLE_UID = 99999

const createDisableTrack = (kind: string, textKey: string): PlayerTrack => ({
  uid: DISABLE_SUBTITLE_UID,
  label: getTranslation(textKey),
  language: 'disable',
  kind,
})

/** The list entry that turns the subtitles off. */
export const createDisableSubtitle = () => createDisableTrack('subtitles', 'disable_subtitle')
export const createDisableCaption = () => createDisableTrack('captions', 'disable_captions')

export const isThumbnailTrack = ({ kind }: PlayerTrack): boolean => kind === 'metadata'

export const dedupTracks = (tracks: readonly PlayerTrack[]): PlayerTrack[] =>
  tracks.filter(
    ({ label, language, kind }, at) =>
      tracks.findIndex(first => first.label === label && first.language === language && first.kind === kind) === at,
  )

/** Finds the subtitles or, with `captions`, the captions in this language. */
export const pickRestoreTrack = (tracks: readonly PlayerTrack[], language?: string, captions?: boolean) =>
  language
    ? tracks.find(track => track.language === language && (track.kind === 'captions') === (captions === true))
    : undefined

export const shouldAwaitTextTrack = (tracks: readonly PlayerTrack[], language?: string, captions?: boolean): boolean =>
  Boolean(language) && !pickRestoreTrack(tracks, language, captions)

export const shouldAwaitAudioTrack = (tracks: readonly PlayerTrack[], language?: string): boolean =>
  Boolean(language) && !tracks.some(track => track.language === language)
