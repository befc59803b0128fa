// Each choice takes effect at once. When the menu goes, what was changed is reported and kept in the profile.
import { type RefObject, useEffect, useState } from 'react'
import { Event } from '../../../app/event'
import { playerStore } from '../../../app/stores/playerStore'
import { profileStore } from '../../../app/stores/profileStore'
import { Reporting } from '../../../diagnostics/service/reports/Reporting'
import { changeProfile } from '../../../profiles/service/allProfiles'
import { onPlayerEvents, type PlayerHandle } from '../../service/engine/playerHandle'
import { DISABLE_SUBTITLE_UID } from '../../service/engine/tracks'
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
  /** `kept`: the selection that the profile knows, or that nobody has chosen by hand. */
  const [now] = useState({ kept: selection, selection, tracks })

  useEffect(() => {
    const handle = playerHandle.current
    const { id } = profileStore.getState().currentProfile
    function onTracks(): void {
      now.tracks = tracksOf(handle)
      setTracks(now.tracks)
      if (now.selection !== now.kept) return
      now.selection = selectionOf(handle)
      now.kept = now.selection
      setSelection(now.selection)
    }
    function keep(): void {
      const changes = changedTrackSettings(now.kept, now.selection, now.tracks)
      now.kept = now.selection
      for (const { actionType } of changes) Reporting.sendReport('action', { actionType })
      if (id && changes.length > 0) void changeProfile(id, Object.assign({}, ...changes.map(({ fields }) => fields)))
    }
    const stopFollowing = Event.subscribe('track_change', onTracks)
    // The next title may begin behind the menu, with tracks of its own.
    const stopListening = handle && onPlayerEvents(handle, { sourcechange: keep })
    return () => {
      stopFollowing()
      stopListening?.()
      keep()
    }
  }, [playerHandle, now])

  function select(choice: Partial<SettingsSelection>): void {
    now.selection = { ...now.selection, ...choice }
    setSelection(now.selection)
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
