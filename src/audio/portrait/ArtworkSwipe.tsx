// The cover of an upright player, which a swipe exchanges for the next one. An episode's video stands in its place.
import { useMemo, useState } from 'react'
import { getRealWidth, s } from '../../app/layout/sizes'
import { Image } from '../../components/images/Image'
import { aspectFor } from '../../content/catalogue/audioImages'
import { StyleSheet, View } from '../../focus/primitives'
import { EpisodeVideo } from '../screen/EpisodeVideo'
import type { AudioMode } from '../screen/useAudioLikeUI'
import { AudioSwipeTrack } from '../swipe/AudioSwipeTrack'
import type { NowPlayingImageOptions, NowPlayingSlot } from '../swipe/nowPlaying'
import { type Neighbours, useSwipeSlots } from '../swipe/useSwipeSlots'

type Props = Neighbours & {
  mode: AudioMode
  coverWidth: number
  mediaHeight: number
  borderRadius: number
  /** Pictures of any shape are fitted into one box, uncropped. */
  letterbox?: boolean
  bottomFade?: boolean
}

/**
 * The requested width is rounded to a whole number: at a real width of 393, a letterboxed cover
 * asks for 354 (from 353.7) and a filling one for 393.
 */
const imageOptionsFor = (letterbox: boolean): NowPlayingImageOptions =>
  letterbox
    ? { context: 'player-cover', width: Math.round(getRealWidth() * 0.9), preserveAspect: true, blur: true }
    : { context: 'player-cover', width: Math.round(getRealWidth()) }

export function ArtworkSwipe(props: Props) {
  const { mode, coverWidth, mediaHeight, borderRadius, letterbox = false, bottomFade } = props
  // Keeps one options object until letterbox changes, so useSwipeSlots isn't handed a new
  // reference on each render.
  const imageOptions = useMemo(() => imageOptionsFor(letterbox), [letterbox])
  const slots = useSwipeSlots(props, imageOptions)
  const [isDragging, setDragging] = useState(false)
  // Stands below the hooks, which have to run in the same order on each render. Without slots the
  // video isn't drawn either.
  if (!slots) return null

  // Under a finger the cover takes the video's place, because that can move along.
  const showsVideo = mode === 'video' && !isDragging
  const frame = { width: coverWidth, borderRadius, overflow: 'hidden' } as const

  // Hides the current cover by visibility instead of leaving it out, so its slot keeps its size
  // under the video. The neighbours stay visible.
  function renderSlot({ image, imageShape }: NowPlayingSlot, isCurrent: boolean) {
    // The picture's own aspect sets the height, with mediaHeight as the ceiling. With a coverWidth
    // of 300 and a mediaHeight of 400, an aspect of 1.5 gives 200, while 0.5 would give 600 and is
    // cut to 400. A letterboxed cover starts from a square, here 300.
    const height = Math.min(mediaHeight, letterbox ? coverWidth : Math.round(coverWidth / aspectFor(imageShape)))
    return (
      <View style={[frame, { height, visibility: isCurrent && showsVideo ? 'hidden' : undefined }]}>
        <Image
          uri={image}
          contentFit={letterbox ? 'contain' : 'cover'}
          testID={isCurrent ? 'audio_portrait_image_element' : 'audio_portrait_swipe_peek_image_element'}
          style={{ width: coverWidth, height }}
        />
        {bottomFade && <BottomFade height={s(150)} />}
      </View>
    )
  }

  // The video stays mounted through a drag and merely turns transparent: showsVideo becomes an
  // opacity of 1 or 0. Unmounting it would make EpisodeVideo attach the picture anew after the
  // drag.
  return (
    <>
      {mode === 'video' && (
        <View pointerEvents="none" style={[frame, { position: 'absolute', height: mediaHeight, opacity: +showsVideo }]}>
          <EpisodeVideo style={[StyleSheet.absoluteFill, { isolation: 'isolate' }]} />
          <BottomFade height={s(150)} />
        </View>
      )}
      <AudioSwipeTrack
        slots={slots}
        renderSlot={renderSlot}
        slotStyle={{ justifyContent: 'center' }}
        onDragStateChange={setDragging}
      />
    </>
  )
}

/** What stands at the foot of a picture stays legible. */
export const BottomFade = ({ height }: { height: number }) => (
  <View
    style={{
      position: 'absolute',
      bottom: 0,
      width: '100%',
      height,
      backgroundImage: 'linear-gradient(rgba(0, 0, 0, 0), rgba(0, 0, 0, 1))',
    }}
  />
)
