// The mini player of phones, tablets and browsers: a bar that floats over the bottom of the page.
import { type PointerEvent, useLayoutEffect, useRef, useSyncExternalStore } from 'react'
import { isTablet } from '../../../base/app/device/platform'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { useOrientation } from '../../../base/app/layout/windowDimensions'
import { useIsFeatureEnabled } from '../../../base/app/operator/features'
import { uiStore } from '../../../base/app/stores/uiStore'
import { a11yProps } from '../../../base/app/testId'
import { canSetVolume } from '../../../base/host/volume'
import { Image } from '../../../kit/components/images/Image'
import { Pressable } from '../../../kit/components/Pressable'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { useProgressStyles } from '../../../kit/styles/elementStyles'
import { useAudioStore } from '../../../services/audio/audioStore'
import { isVideoInFront, onVideoInFrontChange } from '../../../services/audio/blockedRoutes'
import { openFullAudioPlayer } from '../../../services/audio/openFullAudioPlayer'
import { getPlayerScreenElement } from '../../../services/player/playerScreenElement'
import { hasCastingButton } from '../../player/controls/CastingButton'
import { PlayerText } from '../../player/PlayerText'
import { DurationText, ProgressText } from '../controls/timeTexts'
import { useNextPreviousInfo } from '../screen/useNextPreviousInfo'
import { AudioSwipeTrack } from '../swipe/AudioSwipeTrack'
import { BlurredCover } from '../swipe/BlurredCover'
import { type NowPlayingSlot, THUMBNAIL_OPTIONS } from '../swipe/nowPlaying'
import { ProgressFill } from '../swipe/ProgressFill'
import { useSwipeSlots } from '../swipe/useSwipeSlots'
import { BarButtons } from './BarButtons'
import { barParts, barSizes, isNarrowBar } from './barLayout'

const Z_INDEX = 999
const BUTTON_GROUP = { 'button-group': '' }

export function AudioControls() {
  const type = useAudioStore(state => state.type)
  const duration = useAudioStore(state => state.duration)
  const isVideoOpen = useSyncExternalStore(onVideoInFrontChange, isVideoInFront)
  const allowsFavorites = useIsFeatureEnabled('favorites')
  const neighbours = useNextPreviousInfo()
  const slots = useSwipeSlots(neighbours, THUMBNAIL_OPTIONS)
  const clearance = useNavigationClearance()
  const isPortrait = useOrientation() === 'portrait'
  const { progress } = useProgressStyles()
  const { containerHeight, containerPadding, imageDimension, blurRadius, button, ...sizes } = barSizes()
  const audioPlayerPadding = containerHeight + s(4)
  useLayoutEffect(() => {
    uiStore.setState({ audioPlayerPadding })
    return () => uiStore.setState({ audioPlayerPadding: 0 })
  }, [audioPlayerPadding])
  // A press in the gaps of a button group, or a drag that leaves the volume slider, doesn't open the player.
  const startedAmongButtons = useRef(false)
  if (!type || !slots) return null

  const isNarrow = isNarrowBar()
  const layout = isNarrow ? 'phone' : isTablet() && isPortrait ? 'portrait tablet' : 'wide'
  const conditions = { allowsFavorites, hasCasting: hasCastingButton(), hasVolume: canSetVolume() }
  const left = clearance.left + s(5)
  const barWidth = getRealWidth() - left - s(5)
  const coverWidth = slots.current.aspect * imageDimension
  const { middle, right, hasTimes, titleWidth } = barParts({ type, layout, ...conditions }, barWidth, coverWidth)
  const buttons = { buttonProps: { ...button, styling: getPlayerScreenElement(type) }, neighbours }
  const borderRadius = s(5)
  const group = [ROW, { gap: sizes.buttonGap }]
  const timeStyle = { minWidth: sizes.timeWidth, textAlign: 'center' } as const
  return (
    <Pressable
      {...a11yProps(['audio_controls', 'bar', 'button'])}
      // A group for screen readers, because a button can't contain other buttons.
      role="group"
      focusable={false}
      // While a video is in front, the bar is hidden, and keys don't reach it.
      dataSet={{ background: isVideoOpen ? 'covered' : undefined }}
      onPointerDown={({ target }: PointerEvent) => {
        startedAmongButtons.current = (target as Element).closest('[data-button-group]') !== null
      }}
      onPress={() => startedAmongButtons.current || openFullAudioPlayer()}
      style={{
        position: 'absolute',
        left,
        right: s(5),
        bottom: clearance.bottom + s(2),
        height: containerHeight,
        borderRadius,
        overflow: 'hidden',
        zIndex: Z_INDEX,
        visibility: isVideoOpen ? 'hidden' : undefined,
      }}
    >
      <BlurredCover uri={slots.current.image} {...{ blurRadius, borderRadius }} transpBlurRadius={5} />
      {type !== 'Radio' && (
        <ProgressFill duration={duration} fillColor={progress} height={s(3)} borderRadius={borderRadius} />
      )}
      <View style={[ROW, { flex: 1, gap: containerPadding, paddingHorizontal: containerPadding }]}>
        <AudioSwipeTrack
          slots={slots}
          viewportStyle={isNarrow ? { maxWidth: '90%' } : { minWidth: titleWidth, maxWidth: '50%' }}
          renderSlot={(slot, isCurrent) => <BarSlot {...{ slot, isCurrent }} height={imageDimension} />}
        />
        {middle.length > 0 && (
          <View dataSet={BUTTON_GROUP} style={group}>
            {hasTimes && <ProgressText style={timeStyle} />}
            <BarButtons names={middle} {...buttons} />
            {hasTimes && <DurationText duration={duration} style={timeStyle} />}
          </View>
        )}
        <View style={[ROW, { justifyContent: 'flex-end' }, !isNarrow && { flex: 1, minWidth: 'max-content' }]}>
          <View dataSet={BUTTON_GROUP} style={group}>
            <BarButtons names={right} {...buttons} />
          </View>
        </View>
      </View>
    </Pressable>
  )
}

function BarSlot({ slot, isCurrent, height }: { slot: NowPlayingSlot; isCurrent: boolean; height: number }) {
  return (
    <>
      <Image
        uri={slot.image}
        style={{ width: Math.round(height * slot.aspect), height, borderRadius: 3, flexShrink: 0 }}
      />
      <View
        testID={isCurrent ? 'audio_controls_now_playing' : undefined}
        role={isCurrent ? 'button' : undefined}
        style={{ flexShrink: 1, maxWidth: '80%', paddingHorizontal: s(8) }}
      >
        <PlayerText size="text-base" bold numberOfLines={1}>
          {slot.title}
        </PlayerText>
        <PlayerText size="text-base" numberOfLines={1}>
          {slot.subtitle}
        </PlayerText>
      </View>
    </>
  )
}

const { ROW } = StyleSheet.create({ ROW: { flexDirection: 'row', alignItems: 'center' } })
