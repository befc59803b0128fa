// The rows of an album's or a playlist's song list.
import { formatDuration } from '../../../base/app/items/duration'
import { displayItemNumber, shouldShowItemNumbers } from '../../../base/app/items/itemNumbers'
import { getTranslation } from '../../../base/app/texts/texts'
import { audioStore } from '../../../services/audio/audioStore'
import { setShuffleSetting } from '../../../services/audio/queue'
import { onSelectedItem } from '../../../services/audio/skip'
import type { AudioContentState, AudioPlayerType, AudioUnit, PlaylistUnit } from '../../../services/audio/types'
import { downloadKeyForItem } from '../../../services/downloads/cachedItems'

export type SongRow = {
  /** The unit's `_id`, or in a viewer's playlist the id of its queue entry. */
  id: string
  title: string
  time: string
  meta: (string | undefined)[]
  /** The key under which the unit is downloaded. */
  itemId: string
  isSelected: boolean
}

/** An album lists its songs in its own order, even while it is shuffled. */
export function songRows(type: AudioPlayerType | undefined, state: AudioContentState | undefined): SongRow[] {
  const { item, subItem, subItems, queue } = state ?? {}
  const currentId = type === 'Playlist' ? queue?.current()?.id : subItem?._id
  const row = (unit: AudioUnit, title: string | undefined, meta: SongRow['meta'], id = unit._id ?? ''): SongRow => ({
    id,
    title: title ?? '',
    time: formatDuration(unit.duration ?? '', 'mm:ss'),
    meta,
    itemId: downloadKeyForItem({ _id: id, ...unit }),
    isSelected: id === currentId,
  })
  switch (type) {
    case 'Albums':
      return ((item?.songs ?? []) as AudioUnit[]).map((song, index) => {
        const number = shouldShowItemNumbers(type) ? `${displayItemNumber(song.number, index)}. ` : ''
        return row(song, `${number}${song.name ?? ''}`, [getTranslation('albums'), item?.artist || item?.name])
      })
    case 'Playlists':
      return ((subItems ?? []) as (AudioUnit & { type?: string })[]).map(entry =>
        row(entry, entry.name, [getTranslation(entry.type), entry.parent_name]),
      )
    case 'Playlist':
      return (queue?.entries() ?? []).map(entry => {
        const { type: entryType, item: unit, parent } = entry.item as PlaylistUnit
        return row(
          unit,
          unit.name || parent.name,
          [getTranslation(entryType.toLowerCase()), parent.artist || parent.name],
          entry.id,
        )
      })
    default:
      return []
  }
}

/** Selecting a song of an album turns shuffle off. */
export function playSongRow(id: string): void {
  const { type, isShuffled } = audioStore.getState()
  if (type === 'Albums' && isShuffled) setShuffleSetting()
  onSelectedItem(id)
}
