// The rows of an album's or a playlist's song list.
import { formatDuration } from '../../app/items/duration'
import { displayItemNumber, shouldShowItemNumbers } from '../../app/items/itemNumbers'
import { getTranslation } from '../../app/texts/texts'
import { downloadKeyForItem } from '../../downloads/service/cachedItems'
import { audioStore } from '../service/audioStore'
import type { AudioContentState, AudioPlayerType, AudioUnit, PlaylistUnit } from '../service/audioTypes'
import { setShuffleSetting } from '../service/queue'
import { onSelectedItem } from '../service/steps'

export type SongRow = {
  /** Of its entry in the queue. */
  id: string
  title: string
  time: string
  meta: (string | undefined)[]
  /** What its download is filed under. */
  itemId: string
  isSelected: boolean
}

/** An album stands in its own order, an operator's playlist as it was started, a viewer's as it plays. */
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
      return ((item?.songs ?? []) as AudioUnit[]).map((song, at) => {
        const number = shouldShowItemNumbers(type) ? `${displayItemNumber(song.number, at)}. ` : ''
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

/** Who picks a song of an album hears the album in its order from there. */
export function playSongRow(id: string): void {
  const { type, isShuffled } = audioStore.getState()
  if (type === 'Albums' && isShuffled) setShuffleSetting()
  onSelectedItem(id)
}
