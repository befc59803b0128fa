import { isTV } from '../../../base/app/device/platform'
import { memo } from '../../../base/app/layout/layoutMemo'
import { useRowDownloadState } from '../../../elements/downloads/useRowDownloadState'
import { resolvePlaylistImage } from '../../../elements/playlists/grid/artwork'
import { downloadableUnitRows } from '../../../services/downloads/availability'
import type { PlaylistUnitRow } from '../../../services/playlists/hydration'
import type { DetailsStyling } from '../../details/rows/rowProps'
import { MediaEntryRow } from '../collections/rows/MediaEntryRow'
import { useIsNowPlayingUnit } from '../collections/rows/nowPlayingUnit'
import { rowArtDims } from '../collections/rows/rowGeometry'
import { metaLineOf } from './playlistRows'

type Props = {
  row: PlaylistUnitRow
  styling: DetailsStyling
  onPlay: (row: PlaylistUnitRow) => void
  onOptions: (row: PlaylistUnitRow) => void
}

export const PlaylistEntryRow = memo(function PlaylistEntryRow({ row, styling, onPlay, onOptions }: Props) {
  const { id, type, imageSource } = row
  const { width, height } = rowArtDims()
  const downloadState = useRowDownloadState(id, !isTV() && downloadableUnitRows([row]).length > 0)
  return (
    <MediaEntryRow
      title={row.title}
      metaLine={metaLineOf(row)}
      imageUri={resolvePlaylistImage(imageSource, type, width, 0)}
      imageBlurUri={resolvePlaylistImage(imageSource, type, width, height, true)}
      styling={styling}
      isNowPlaying={useIsNowPlayingUnit(id)}
      downloadState={downloadState}
      showSeparator={false}
      compactOptions
      idParts={['playlist', id]}
      onPlay={() => onPlay(row)}
      onOptions={() => onOptions(row)}
    />
  )
})
