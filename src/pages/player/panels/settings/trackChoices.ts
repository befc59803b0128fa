import { ActionType } from '../../../../services/diagnostics/reports/reportTypes'
import {
  createDisableCaption,
  createDisableSubtitle,
  DISABLE_SUBTITLE_UID,
  isThumbnailTrack,
} from '../../../../services/player/engine/tracks'
import type { PlayerTrack } from '../../../../services/player/media/mediaTypes'
import { getTrackLanguageLabel } from './trackLanguage'

/** In `text`, both undefined and `DISABLE_SUBTITLE_UID` mean that no subtitles or captions are selected. */
export type SettingsSelection = { audio: number | undefined; text: number | undefined; aspectRatio: string }
export type Tracks = { audio: readonly PlayerTrack[]; text: readonly PlayerTrack[] }
export type TrackRow = { uid: number; label: string; selected: boolean }

const channelLayout = (label: string) =>
  /surround/i.test(label) ? 'Surround' : /stereo/i.test(label) ? 'Stereo' : undefined

/** Tracks that would have the same name also show their labels: "English (Audio description)". */
function rowsOf(tracks: readonly PlayerTrack[], chosen: number | undefined): TrackRow[] {
  const names = tracks.map(({ kind, language, label }) =>
    getTrackLanguageLabel(language, [label], kind === 'audio' ? channelLayout(label) : undefined),
  )
  const nameWithLabel = ({ language, label }: PlayerTrack) =>
    label.startsWith(getTrackLanguageLabel(language)) ? label : getTrackLanguageLabel(language, [label], label)
  return tracks.map((track, at) => ({
    uid: track.uid,
    label: names.filter(name => name === names[at]).length > 1 ? nameWithLabel(track) : names[at]!,
    selected: track.uid === chosen,
  }))
}

export function audioRows(tracks: readonly PlayerTrack[], chosen: number | undefined): TrackRow[] {
  const named = tracks.filter(({ language }) => language.trim())
  return named.length > 1 ? rowsOf(named, chosen) : []
}

/** The first row switches off both subtitles and captions. */
export function textRows(
  tracks: readonly PlayerTrack[],
  kind: 'subtitles' | 'captions',
  chosen: number | undefined,
): TrackRow[] {
  const ofKind = tracks.filter(
    track =>
      track.uid !== DISABLE_SUBTITLE_UID &&
      !isThumbnailTrack(track) &&
      (track.kind === 'captions') === (kind === 'captions'),
  )
  const rows = rowsOf(ofKind, chosen)
  const { uid, label } = kind === 'captions' ? createDisableCaption() : createDisableSubtitle()
  return rows.length > 0 ? [{ uid, label, selected: !rows.some(({ selected }) => selected) }, ...rows] : []
}

export function changedTrackSettings(before: SettingsSelection, after: SettingsSelection, tracks: Tracks) {
  const changes: { actionType: ActionType; fields: Record<string, unknown> }[] = []
  const audio = after.audio !== before.audio && tracks.audio.find(({ uid }) => uid === after.audio)
  if (audio) changes.push({ actionType: ActionType.PLAYER_SELECT_AUDIO, fields: { audio: audio.language } })
  if (after.text !== before.text) {
    const text = tracks.text.find(({ uid }) => uid === after.text)
    const fields = { subtitles: text?.language ?? '', captions: text?.kind === 'captions' }
    changes.push({ actionType: ActionType.PLAYER_SELECT_SUBTITLE, fields })
  }
  if (after.aspectRatio !== before.aspectRatio) {
    changes.push({ actionType: ActionType.PLAYER_SELECT_SCREENSZIE, fields: { aspectRatio: after.aspectRatio } })
  }
  return changes
}
