// A live preview of a channel, which fills its parent.
import { type ReactNode, useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react'
import { useMinuteClock } from '../../../base/app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { isWebBased } from '../../../base/app/device/platform'
import { useIsCovered } from '../../../base/app/routes/page'
import { appState, onAppState } from '../../../base/host/appState'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { ActivityIndicator, StyleSheet, View } from '../../../kit/focus/primitives'
import { Player } from '../../../services/player/engine/Player'
import { claimPreview, mayAutoplay } from '../../../services/player/previews/exclusivePreview'
import { type ChannelPreviewSource, mayPreview, resolveChannelPreviewSource } from './previewedChannel'

type Props = {
  channel: ContentItem
  /** If set, the preview only plays while this programme is on air. */
  program?: EpgProgram
  delayMs: number
  /** Test id of the loading spinner. */
  testID?: string
  /** Shown while the preview isn't playing. */
  fallback?: ReactNode
  /** Shown over the preview while it plays. */
  children?: ReactNode
}

export function ChannelPreview({ channel, program, delayMs, testID, fallback, children }: Props) {
  const [preview, setPreview] = useState<ChannelPreviewSource>()
  const [isPlaying, setPlaying] = useState(false)
  const isCovered = useIsCovered()
  // The preview ends when the application goes to the background.
  const isHidden = useSyncExternalStore(onAppState, () => appState() === 'background')
  // Follows the clock, because the next programme may require the parental code.
  const isAllowed = useMinuteClock(now => mayPreview(channel, program, now))
  const prepare = useEffectEvent(async () =>
    mayPreview(channel, program, serviceTimeSeconds())
      ? resolveChannelPreviewSource(channel, program).catch(() => undefined)
      : undefined,
  )
  // A preview that was stopped while the application was visible doesn't restart when the application returns from the
  // background.
  const wasStopped = useRef(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: resets whenever one of these changes
  useEffect(() => {
    wasStopped.current = false
  }, [channel._id, isCovered, isAllowed])
  // biome-ignore lint/correctness/useExhaustiveDependencies: refreshed data of the same channel changes nothing
  useEffect(() => {
    if (isCovered || isHidden || !isAllowed || wasStopped.current || !mayAutoplay()) return
    let isWanted = true
    let release: (() => void) | undefined
    const timer = setTimeout(async () => {
      const prepared = await prepare()
      if (!isWanted || !prepared) return
      release = claimPreview(() => {
        wasStopped.current = appState() !== 'background'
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

  // The player is transparent until the video plays, so that the `fallback` behind it is visible.
  return (
    <>
      {!(preview && isPlaying) && fallback}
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
