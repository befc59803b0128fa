// What the settings offer of a stream's tracks, and what of the viewer's choices the profile keeps.

import { ActionType } from '../../../diagnostics/service/reports/reportTypes'
import {
  createDisableCaption,
  createDisableSubtitle,
  DISABLE_SUBTITLE_UID,
  isThumbnailTrack,
} from '../../service/engine/tracks'
import type { PlayerTrack } from '../../service/media/mediaTypes'
import { getTrackLanguageLabel } from './trackLanguage'

/** No `text`: switched off by hand. That counts also where none showed, since the profile may want one that this stream lacks. */
export type SettingsSelection = { audio: number | undefined; text: number | undefined; aspectRatio: string }
export type Tracks = { audio: readonly PlayerTrack[]; text: readonly PlayerTrack[] }
export type TrackRow = { uid: number; label: string; selected: boolean }

const channelWord = (label: string) =>
  /surround/i.test(label) ? 'Surround' : /stereo/i.test(label) ? 'Stereo' : undefined

/** A track is named by its language, and where others have that name by its own one: "English (Audio description)". */
function rowsOf(tracks: readonly PlayerTrack[], chosen: number | undefined): TrackRow[] {
  const names = tracks.map(({ kind, language, label }) =>
    getTrackLanguageLabel(language, [label], kind === 'audio' ? channelWord(label) : undefined),
  )
  const ownName = ({ language, label }: PlayerTrack) =>
    label.startsWith(getTrackLanguageLabel(language)) ? label : getTrackLanguageLabel(language, [label], label)
  return tracks.map((track, at) => ({
    uid: track.uid,
    label: names.filter(name => name === names[at]).length > 1 ? ownName(track) : names[at]!,
    selected: track.uid === chosen,
  }))
}

/** None where there is nothing to choose. */
export function audioRows(tracks: readonly PlayerTrack[], chosen: number | undefined): TrackRow[] {
  const named = tracks.filter(({ language }) => language.trim())
  return named.length > 1 ? rowsOf(named, chosen) : []
}

/** Led by the row that switches this kind off. */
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

export function changedTrackSettings(before: SettingsSelection, now: SettingsSelection, tracks: Tracks) {
  const changes: { actionType: ActionType; fields: Record<string, unknown> }[] = []
  const audio = now.audio !== before.audio && tracks.audio.find(({ uid }) => uid === now.audio)
  if (audio) changes.push({ actionType: ActionType.PLAYER_SELECT_AUDIO, fields: { audio: audio.language } })
  if (now.text !== before.text) {
    const text = tracks.text.find(({ uid }) => uid === now.text)
    const fields = { subtitles: text?.language ?? '', captions: text?.kind === 'captions' }
    changes.push({ actionType: ActionType.PLAYER_SELECT_SUBTITLE, fields })
  }
  if (now.aspectRatio !== before.aspectRatio) {
    changes.push({ actionType: ActionType.PLAYER_SELECT_SCREENSZIE, fields: { aspectRatio: now.aspectRatio } })
  }
  return changes
}
