// A channel's live picture, small, for a viewer who has rested on it. It fills its parent.
import { type ReactNode, useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react'
import { useMinuteClock } from '../../app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { isWebBased } from '../../app/device/platform'
import { useIsCovered } from '../../app/routes/page'
import { ActivityIndicator, StyleSheet, View } from '../../focus/primitives'
import { appState, onAppState } from '../../host/appState'
import { Player } from '../../player/service/engine/Player'
import { claimPreview, mayAutoplay } from '../../player/service/previews/exclusivePreview'
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'
import { type ChannelPreviewSource, mayPreview, resolveChannelPreviewSource } from './previewedChannel'

type Props = {
  channel: ContentItem
  /** Only while this is on air. */
  program?: EpgProgram
  delayMs: number
  /** Of the spinner. */
  testID?: string
  /** Stands in its place until it plays. */
  still?: ReactNode
  /** Drawn over it, once it plays. */
  children?: ReactNode
}

export function ChannelPreview({ channel, program, delayMs, testID, still, children }: Props) {
  const [preview, setPreview] = useState<ChannelPreviewSource>()
  const [isPlaying, setPlaying] = useState(false)
  const isCovered = useIsCovered()
  // A hidden application will be back, and the preview with it.
  const isHidden = useSyncExternalStore(onAppState, () => appState() === 'background')
  // The next programme may be one that the profile needs the code for.
  const isAllowed = useMinuteClock(now => mayPreview(channel, program, now))
  const prepare = useEffectEvent(async () =>
    mayPreview(channel, program, serviceTimeSeconds())
      ? resolveChannelPreviewSource(channel, program).catch(() => undefined)
      : undefined,
  )
  // What made way for another sound doesn't come back with the application.
  const hasMadeWay = useRef(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: another channel and a return to the page begin anew
  useEffect(() => {
    hasMadeWay.current = false
  }, [channel._id, isCovered, isAllowed])
  // biome-ignore lint/correctness/useExhaustiveDependencies: another channel starts over, the same one loaded again doesn't
  useEffect(() => {
    if (isCovered || isHidden || !isAllowed || hasMadeWay.current || !mayAutoplay()) return
    let isWanted = true
    let release: (() => void) | undefined
    const timer = setTimeout(async () => {
      const prepared = await prepare()
      if (!isWanted || !prepared) return
      release = claimPreview(() => {
        hasMadeWay.current = appState() !== 'background'
        setPreview(undefined)
      })
      setPlaying(false)
      setPreview(prepared)
    }, delayMs)
    return () => {
      isWanted = false
      clearTimeout(timer)
      release?.()
      setPreview(undefined)
    }
  }, [channel._id, delayMs, isCovered, isHidden, isAllowed])

  // What is behind it stays until there is a picture to see.
  return (
    <>
      {!(preview && isPlaying) && still}
      {preview && (
        <>
          <View pointerEvents="none" style={[StyleSheet.absoluteFill, { opacity: isPlaying ? 1 : 0 }]}>
            <Player
              {...preview}
              isolated
              onStartPlaying={() => setPlaying(true)}
              onError={() => setPreview(undefined)}
            />
          </View>
          {isPlaying && children}
          {!isPlaying && !isWebBased() && (
            <ActivityIndicator testID={testID} color="#fff" style={StyleSheet.absoluteFill} />
          )}
        </>
      )}
    </>
  )
}
