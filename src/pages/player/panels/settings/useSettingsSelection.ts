// A choice in the player's settings applies immediately, and is saved to the profile later.
import { type RefObject, useEffect, useState } from 'react'
import { Event } from '../../../../base/app/event'
import { playerStore } from '../../../../base/app/stores/playerStore'
import { profileStore } from '../../../../base/app/stores/profileStore'
import { Reporting } from '../../../../services/diagnostics/reports/Reporting'
import { onPlayerEvents, type PlayerHandle } from '../../../../services/player/engine/playerHandle'
import { DISABLE_SUBTITLE_UID } from '../../../../services/player/engine/tracks'
import { updateProfile } from '../../../../services/profiles/allProfiles'
import { changedTrackSettings, type SettingsSelection, type Tracks } from './trackChoices'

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
  const [selection, setSelection] = useState(() => selectionOf(playerHandle.current))
  /** `saved`: the selection without the viewer's unsaved changes. */
  const [latest] = useState({ saved: selection, selection, tracks })

  useEffect(() => {
    const handle = playerHandle.current
    const { id } = profileStore.getState().currentProfile
    function onTracks(): void {
      latest.tracks = tracksOf(handle)
      setTracks(latest.tracks)
      if (latest.selection !== latest.saved) return
      latest.selection = selectionOf(handle)
      latest.saved = latest.selection
      setSelection(latest.selection)
    }
    function save(): void {
      const changes = changedTrackSettings(latest.saved, latest.selection, latest.tracks)
      latest.saved = latest.selection
      for (const { actionType } of changes) Reporting.sendReport('action', { actionType })
      if (id && changes.length > 0) void updateProfile(id, Object.assign({}, ...changes.map(({ fields }) => fields)))
    }
    const unsubscribeTracks = Event.subscribe('track_change', onTracks)
    // The selection refers to the tracks of the previous source, so it is saved when the source changes.
    const unsubscribePlayer = handle && onPlayerEvents(handle, { sourcechange: save })
    return () => {
      unsubscribeTracks()
      unsubscribePlayer?.()
      save()
    }
  }, [playerHandle, latest])

  function select(choice: Partial<SettingsSelection>): void {
    latest.selection = { ...latest.selection, ...choice }
    setSelection(latest.selection)
  }

  function chooseTrack(kind: 'audio' | 'text', uid: number): void {
    const handle = playerHandle.current
    select({ [kind]: uid === DISABLE_SUBTITLE_UID ? undefined : uid })
    Event.emit('user_track_selection', { handle })
    if (kind === 'audio') handle?.setAudioTrack(uid)
    else handle?.setTextTrack(uid)
  }

  function chooseAspectRatio(aspectRatio: string): void {
    select({ aspectRatio })
    playerStore.setState({ aspectRatio })
    playerHandle.current?.setAspectRatio()
  }

  return { tracks, selection, chooseTrack, chooseAspectRatio }
}
