/*
 * Turns one unit of a collection or feed into the props of a `MediaEntryRow`. The playing and
 * download states come from hooks, the meta text from the item and the page's config, and the
 * images from `rowImages`. The row knows nothing about items, so item and index are bound into its
 * callbacks here. Optional callbacks that are missing stay undefined, which makes the row leave
 * out their buttons.
 */
import { isTV } from '../../../../base/app/device/platform'
import type { AudioDetailConfig } from '../../../../base/app/items/adapterTypes'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { useRowDownloadState } from '../../../../elements/downloads/useRowDownloadState'
import { aspectFor, audioSlotShape, resolveAudioImage } from '../../../../services/content/catalogue/audioImages'
import { hasDownloadableItems } from '../../../../services/downloads/availability'
import { downloadKeyForItem } from '../../../../services/downloads/cachedItems'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import type { AudioListItem, AudioResumeProgress } from '../list/audioList'
import { MediaEntryRow, type MediaEntryRowProps } from './MediaEntryRow'
import { useIsNowPlayingUnit } from './nowPlayingUnit'
import { rowArtHeight } from './rowGeometry'
import { buildAudioRowMeta } from './rowTexts'

type Props<Item> = Pick<MediaEntryRowProps, 'initialFocusToken'> & {
  item: Item
  index: number
  styling: DetailsStyling
  config: AudioDetailConfig | undefined
  progress?: AudioResumeProgress
  /** The item can't be played at the moment. */
  dimmed?: boolean
  /** A name by which `getContentAdapter` finds the collection's content type. */
  type: string
  /**
   * Undefined shows no number, whereas 0 is shown, because the row compares with undefined.
   */
  displayNumber?: number | string
  collection: Pick<ContentItem, 'images'> | null | undefined
  /** The id of the item's queue entry, if it differs from the id of the item. */
  unitId?: string
  /**
   * Receives the same `index` that was passed in, not the `displayNumber`.
   */
  onPlay: (item: Item, index: number) => void
  onOptions?: (item: Item, index: number) => void
  onAddToPlaylist?: (item: Item, index: number) => void
}

/** The row of one unit on the page of a collection or a feed. */
export function AudioListTile<Item extends AudioListItem>(props: Props<Item>) {
  const { item, index, config, progress, onPlay, onOptions, onAddToPlaylist } = props
  // A unit is compared by its queue entry's id where one is given, and by its own id otherwise.
  const isNowPlaying = useIsNowPlayingUnit(props.unitId ?? item._id)
  // Televisions show no download badge. The result is passed to the hook below as a flag, because
  // a hook has to be called on each render and can't be skipped by a condition.
  const hasBadge = !isTV() && hasDownloadableItems([item])
  const downloadState = useRowDownloadState(downloadKeyForItem(item), hasBadge)
  return (
    <MediaEntryRow
      {...rowImages(props)}
      title={item.name ?? ''}
      metaLine={buildAudioRowMeta(item, config?.subtitleField)}
      styling={props.styling}
      numberPrefix={props.displayNumber}
      progressFraction={config?.showProgress ? progressFractionOf(progress) : undefined}
      disabled={props.dimmed}
      isNowPlaying={isNowPlaying}
      initialFocusToken={props.initialFocusToken}
      downloadState={downloadState}
      idParts={['audiolist', item._id || index]}
      index={index}
      onPlay={() => onPlay(item, index)}
      onOptions={onOptions && (() => onOptions(item, index))}
      onAddToPlaylist={onAddToPlaylist && (() => onAddToPlaylist(item, index))}
    />
  )
}

/**
 * A missing progress or a duration of 0 gives undefined, which means no bar and avoids a division
 * by zero. A position of 30 in 120 gives 0.25; one of 130 in 120 is capped at 1.
 */
const progressFractionOf = (progress: AudioResumeProgress | undefined) =>
  progress && progress.duration > 0 ? Math.min(1, progress.position / progress.duration) : undefined

/**
 * Resolves the unit's image for the list and, if its shape doesn't match the slot, a blurred one
 * to fill the rest of the box.
 */
function rowImages<Item extends AudioListItem>({ type, collection, item }: Props<Item>) {
  const slotShape = audioSlotShape(type, 'list-tile')
  const artAspect = aspectFor(slotShape)
  const height = rowArtHeight()
  // The height of the row is fixed and the width follows from it: a height of 60 with an aspect of
  // 1.5 requests 90.
  const imageRequest = { type, context: 'list-tile', collection, item, width: Math.round(height * artAspect) } as const
  const { uri, nativeShape } = resolveAudioImage(imageRequest)
  // An image of another shape is shown uncropped, over a blurred copy of itself.
  const hasOtherShape = uri !== '' && nativeShape !== undefined && nativeShape !== slotShape
  const imageBlurUri = hasOtherShape ? resolveAudioImage({ ...imageRequest, height, blur: true }).uri : undefined
  // An empty address becomes undefined. As it also rules out the blurred image above, the row then
  // has no image box at all.
  return { artAspect, imageUri: uri || undefined, imageBlurUri }
}
