// The React component behind both player engines.
import { type CSSProperties, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { debugSwitches } from '../../../base/app/deployment/debugSwitches'
import { getCurrentScreenNameByRef } from '../../../base/app/routes/currentScreen'
import { profileStore } from '../../../base/app/stores/profileStore'
import { onAppState } from '../../../base/host/appState'
import { casting } from '../../../base/host/casting'
import { showNowPlaying } from '../../../base/host/mediaSession'
import { drmProbe, probeSecret, probeUrl, redactUrlsInText } from '../diagnostics/drmProbe'
import { MediaCore } from '../media/MediaCore'
import { acquireMediaCore } from '../media/prewarmedCore'
import type { EngineAdapter } from './engineAdapter'
import { getMetadata } from './metadata'
import { saveBugReportData } from './playbackReports'
import { onPlayerEvents, type PlayerHandle } from './playerHandle'
import type { PlayerProps } from './playerProps'
import { publishPlayback } from './publishPlayback'
import type { StreamSource } from './streamSource'
import { TheoPlayerHandleAdapter } from './TheoPlayerHandleAdapter'

type Engine = { core: MediaCore; handle: PlayerHandle }

const FILL_PARENT: CSSProperties = { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%' }

const titleOf = (stream: StreamSource | undefined) => stream?.metadata ?? getMetadata(stream)

export function EngineView({ adapter, ...props }: PlayerProps & { adapter: EngineAdapter }) {
  const { stream, style = FILL_PARENT, children } = props
  const container = useRef<HTMLDivElement>(null)
  const latest = useRef(props)
  latest.current = props
  const [engine, setEngine] = useState<Engine>()

  useLayoutEffect(() => {
    const { engine, stop } = startEngine(container.current!, adapter, () => latest.current)
    setEngine(engine)
    return stop
  }, [adapter])

  const assign = useEffectEvent((engine: Engine, stream: StreamSource | undefined) =>
    assignStream(engine, adapter, stream, props),
  )
  useEffect(() => {
    if (engine) assign(engine, stream)
  }, [engine, stream])

  return (
    <div ref={container} data-testid="player_view" data-engine={adapter.name} style={style}>
      {children}
    </div>
  )
}

function startEngine(container: HTMLElement, adapter: EngineAdapter, props: () => PlayerProps) {
  const { isolated, audioMode, audioDisabled = false, forbidPip, handle: handleRef } = props()
  // The prewarmed core is reserved for the player's page: previews would use it up.
  const core = isolated ? new MediaCore() : acquireMediaCore()
  const handle = new TheoPlayerHandleAdapter(core, { isolated })
  const engine: Engine = { core, handle }
  container.prepend(core.element)
  core.video.disablePictureInPicture = Boolean(forbidPip || audioMode || isolated)
  handle.muted = audioDisabled
  handle.setAspectRatio()
  handle.setTrackStyle()

  if (!isolated && !audioMode && !audioDisabled) {
    const receiver = casting.status()
    if (receiver) core.startCasting(receiver)
  }
  const stopPublishing = isolated
    ? undefined
    : publishPlayback(handle, () => props().stream?.contentType === 'Channels' && core.hasProgramTime)
  if (!isolated && debugSwitches().playback) {
    const screenName = getCurrentScreenNameByRef()
    void import('../diagnostics/playbackDiagnostics').then(({ attachPlaybackDiagnostics }) =>
      attachPlaybackDiagnostics(core, adapter.name, screenName),
    )
  }
  const stopWatchingApp = onAppState(state => {
    if (state === 'background' && props().disableBackgroundAudio && !audioMode) handle.pause()
  })
  notifyParent(handle, adapter, props)
  if (handleRef) handleRef.current = handle
  props().onReady?.(handle)

  function stop(): void {
    if (handleRef?.current === handle) handleRef.current = null
    core.destroy()
    stopPublishing?.()
    stopWatchingApp()
    if (!isolated) showNowPlaying(undefined)
  }
  return { engine, stop }
}

function notifyParent(handle: PlayerHandle, adapter: EngineAdapter, props: () => PlayerProps): void {
  onPlayerEvents(handle, {
    playing: () => props().onStartPlaying?.(),
    loadeddata: () => props().onLoad?.(),
    ended: () => props().onEnd?.(),
    error({ error }) {
      drmProbe('engine:playerError', () => ({
        hasStream: props().stream !== undefined,
        errorCode: error.errorCode,
        errorMessage: redactUrlsInText(error.errorMessage),
      }))
      props().onError?.({ type: adapter.errorTypeOf(error), error: error.errorMessage, status: error.status })
    },
  })
}

function assignStream(
  engine: Engine,
  adapter: EngineAdapter,
  stream: StreamSource | undefined,
  props: PlayerProps,
): void {
  const { autoplay, isolated } = props
  const title = titleOf(stream)
  const source = stream && adapter.sourceOf(stream, title, props)
  const language = profileStore.getState().currentProfile.audio
  engine.core.load(source, { autoplay, language, ...adapter.streamingOptions(stream, props) })
  if (isolated || !stream || !source) return

  drmProbe('engine:startPlayer', () => {
    const { keySystem, licenseUrl, certificateUrl, headers } = source.contentProtection ?? {}
    return {
      engine: adapter.name,
      streamUrl: probeUrl(source.url),
      streamType: source.type,
      contentType: stream.contentType,
      supplier: stream.drm?.supplier ?? null,
      drmType: keySystem ?? null,
      licenseServer: probeUrl(licenseUrl),
      certificateUrl: probeUrl(certificateUrl),
      keyosCustomData: probeSecret(headers?.['x-keyos-authorization']),
    }
  })
  saveBugReportData(adapter.name, stream, source, title)
  showNowPlaying(title?.metadata)
}
