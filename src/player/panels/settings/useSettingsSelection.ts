// Each choice takes effect at once. When the menu goes, what was changed is reported and kept in the profile.
import { type RefObject, useEffect, useRef, useState } from 'react'
import { Event } from '../../../app/event'
import { playerStore } from '../../../app/stores/playerStore'
import { profileStore } from '../../../app/stores/profileStore'
import { Reporting } from '../../../diagnostics/service/reports/Reporting'
import { changeProfile } from '../../../profiles/service/allProfiles'
import type { PlayerHandle } from '../../service/engine/playerHandle'
import { DISABLE_SUBTITLE_UID } from '../../service/engine/tracks'
import { changedSettings, type SettingsSelection, type Tracks } from './trackChoices'

const tracksOf = (handle: PlayerHandle | null): Tracks => ({
  audio: handle?.getAudioTracks() ?? [],
  text: handle?.getTextTracks() ?? [],
})

const selectionOf = (handle: PlayerHandle | null): SettingsSelection => ({
  audio: handle?.audioTrackUid,
  text: handle?.textTrackUid ?? DISABLE_SUBTITLE_UID,
  aspectRatio: playerStore.getState().aspectRatio,
})

export function useSettingsSelection(playerHandle: RefObject<PlayerHandle | null>) {
  const [tracks, setTracks] = useState(() => tracksOf(playerHandle.current))
  const [opening] = useState(() => selectionOf(playerHandle.current))
  const [selection, setSelection] = useState(opening)
  useEffect(() => Event.subscribe('track_change', () => setTracks(tracksOf(playerHandle.current))), [playerHandle])

  const latest = useRef({ selection, tracks })
  latest.current = { selection, tracks }
  useEffect(() => {
    const { id } = profileStore.getState().currentProfile
    return () => {
      const changes = changedSettings(opening, latest.current.selection, latest.current.tracks)
      for (const { actionType } of changes) Reporting.sendReport('action', { actionType })
      if (id && changes.length > 0) void changeProfile(id, Object.assign({}, ...changes.map(({ fields }) => fields)))
    }
  }, [opening])

  function chooseTrack(kind: 'audio' | 'text', uid: number): void {
    const handle = playerHandle.current
    setSelection({ ...selection, [kind]: uid === DISABLE_SUBTITLE_UID ? undefined : uid })
    Event.emit('user_track_selection', { handle })
    if (kind === 'audio') handle?.setAudioTrack(uid)
    else handle?.setTextTrack(uid)
  }

  function chooseAspectRatio(aspectRatio: string): void {
    setSelection({ ...selection, aspectRatio })
    playerStore.setState({ aspectRatio })
    playerHandle.current?.setAspectRatio()
  }

  return { tracks, selection, chooseTrack, chooseAspectRatio }
}
