// The cover or the episode's video in the portrait players.
import { useMemo, useState } from 'react'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { Image } from '../../../kit/components/images/Image'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { aspectFor } from '../../../services/content/catalogue/audioImages'
import { EpisodeVideo } from '../screen/EpisodeVideo'
import type { AudioMode } from '../screen/useAudioLikeUI'
import { AudioSwipeTrack } from '../swipe/AudioSwipeTrack'
import type { NowPlayingImageOptions, NowPlayingSlot } from '../swipe/nowPlaying'
import { type Neighbours, useSwipeSlots } from '../swipe/useSwipeSlots'

type Props = Neighbours & {
  /**
   * In video mode, the episode's video takes the place of the current cover, except during a drag.
   */
  mode: AudioMode
  coverWidth: number
  /**
   * The height of the video and the upper limit for the height of each cover.
   */
  mediaHeight: number
  borderRadius: number
  /** Fits images of any shape into one box without cropping them. */
  letterbox?: boolean
  /**
   * Concerns the covers only. The video has its fade regardless of this.
   */
  bottomFade?: boolean
}

/**
 * A letterboxed image is requested with its own proportions at 90% of the screen's width, other
 * images at the full width. For a width of 390, that is 351 against 390.
 */
const imageOptionsFor = (letterbox: boolean): NowPlayingImageOptions =>
  letterbox
    ? { context: 'player-cover', width: Math.round(getRealWidth() * 0.9), preserveAspect: true, blur: true }
    : { context: 'player-cover', width: Math.round(getRealWidth()) }

/**
 * The previous and next items become slots of a swipe track, with the video as a separate layer.
 * The track reports drags back to this component, which switches between video and cover.
 */
export function ArtworkSwipe(props: Props) {
  const { mode, coverWidth, mediaHeight, borderRadius, letterbox = false, bottomFade } = props
  // Keeps one options object until `letterbox` changes, so the slots do not get a new one with
  // each drag or change of mode.
  const imageOptions = useMemo(() => imageOptionsFor(letterbox), [letterbox])
  const slots = useSwipeSlots(props, imageOptions)
  const [isDragging, setDragging] = useState(false)
  // Has to stay below the hooks, because React needs the same hooks in each render, with or
  // without slots.
  if (!slots) return null

  // During a drag, the cover replaces the video.
  const showsVideo = mode === 'video' && !isDragging
  // Shared by the video and the covers, so that width and rounded corners match when one replaces
  // the other.
  const frame = { width: coverWidth, borderRadius, overflow: 'hidden' } as const

  // The current cover is hidden with `visibility`, not removed, so its slot keeps its size while
  // the video shows. The neighbours stay visible, ready to be dragged in.
  function renderSlot({ image, imageShape }: NowPlayingSlot, isCurrent: boolean) {
    // The height follows from the shape of the image: a width of 300 and an aspect of 1.5 give
    // 200. With a `mediaHeight` of 180 it is cut to 180. A letterboxed image gets a square of 300
    // before the same limit.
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

  // During a drag the video turns transparent but stays mounted, so it need not be set up again
  // afterwards. It takes no touches, which leaves the drags to the track.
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

/**
 * Lies on the lower edge of its parent at full width and turns from transparent at its top to
 * black at its bottom.
 */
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
