// What both engines are: a media core in the page, its handle, and what it tells its owner.
import { type CSSProperties, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { debugSwitches } from '../../../app/deployment/debugSwitches'
import { getCurrentScreenNameByRef } from '../../../app/routes/currentScreen'
import { profileStore } from '../../../app/stores/profileStore'
import { onAppState } from '../../../host/appState'
import { casting } from '../../../host/casting'
import { showNowPlaying } from '../../../host/mediaSession'
import { drmProbe, probeSecret, probeUrl, redactUrlsInText } from '../diagnostics/drmProbe'
import { MediaCore } from '../media/MediaCore'
import { acquireMediaCore } from '../media/prewarmedCore'
import type { EngineAdapter } from './engineAdapter'
import { getMetadata } from './metadata'
import { reportPlayerError, reportWatchTime, writeReportData } from './playbackReports'
import { onPlayerEvents, type PlayerHandle } from './playerHandle'
import type { PlayerProps } from './playerProps'
import { publishPlayback } from './publishPlayback'
import type { StreamSource } from './streamSource'
import { TheoPlayerHandleAdapter } from './TheoPlayerHandleAdapter'

type Engine = { core: MediaCore; handle: PlayerHandle; endViewing?: () => void }

const FILLING: CSSProperties = { position: 'absolute', top: 0, left: 0, width: '100%', height: '100%', zIndex: 0 }
const WATCHED_MIN_SECONDS = 20

const titleOf = (stream: StreamSource | undefined) => stream?.metadata ?? getMetadata(stream)

export function EngineView({ face, ...props }: PlayerProps & { face: EngineAdapter }) {
  const { stream, style = FILLING, children } = props
  const area = useRef<HTMLDivElement>(null)
  const latest = useRef(props)
  latest.current = props
  const [engine, setEngine] = useState<Engine>()

  useLayoutEffect(() => {
    const { engine, stop } = startEngine(area.current!, face, () => latest.current)
    setEngine(engine)
    return stop
  }, [face])

  const assign = useEffectEvent((engine: Engine, stream: StreamSource | undefined) =>
    assignStream(engine, face, stream, props),
  )
  useEffect(() => {
    if (engine) assign(engine, stream)
  }, [engine, stream])

  return (
    <div ref={area} data-testid="player_view" data-engine={face.name} style={style}>
      {children}
    </div>
  )
}

function startEngine(area: HTMLElement, face: EngineAdapter, props: () => PlayerProps) {
  const { isolated, audioMode, audioDisabled = false, forbidPip, handle: holder } = props()
  // The spare one is kept for what the viewer has asked to see.
  const core = isolated ? new MediaCore() : acquireMediaCore()
  const handle = new TheoPlayerHandleAdapter(core, { isolated })
  const engine: Engine = { core, handle }
  area.prepend(core.element)
  core.video.disablePictureInPicture = Boolean(forbidPip || audioMode || isolated)
  handle.muted = audioDisabled
  handle.setAspectRatio()
  handle.setTrackStyle()

  if (!isolated && !audioMode && !audioDisabled) {
    const receiver = casting.status()
    if (receiver) core.startCasting(receiver)
  }
  const stopSharing = isolated
    ? undefined
    : publishPlayback(handle, () => props().stream?.contentType === 'Channels' && core.hasProgramTime)
  if (!isolated && debugSwitches().playback) {
    const screenName = getCurrentScreenNameByRef()
    void import('../diagnostics/playbackDiagnostics').then(({ attachPlaybackDiagnostics }) =>
      attachPlaybackDiagnostics(core, face.name, screenName),
    )
  }
  const stopWatchingApp = onAppState(state => {
    if (state === 'background' && props().disableBackgroundAudio && !audioMode) handle.pause()
  })
  tellOwner(handle, face, props)
  if (holder) holder.current = handle
  props().onReady?.(handle)

  function stop(): void {
    engine.endViewing?.()
    if (holder?.current === handle) holder.current = null
    core.destroy()
    stopSharing?.()
    stopWatchingApp()
    if (!isolated) showNowPlaying(undefined)
  }
  return { engine, stop }
}

/** Ends with the handle. */
function tellOwner(handle: PlayerHandle, face: EngineAdapter, props: () => PlayerProps): void {
  onPlayerEvents(handle, {
    playing: () => props().onStartPlaying?.(),
    loadeddata: () => props().onLoad?.(),
    ended() {
      props().onEnd?.()
      if (!props().loopVideo) return
      handle.seek(0)
      handle.play()
    },
    error({ error }) {
      const { stream, isolated, isErrorKnown, onError } = props()
      const content = titleOf(stream)?.content
      drmProbe('engine:playerError', () => ({
        hasStream: stream !== undefined,
        errorCode: error.errorCode,
        errorMessage: redactUrlsInText(error.errorMessage),
      }))
      if (content && !isolated && !isErrorKnown?.()) reportPlayerError(content, error, face.errorPrefix)
      onError?.({ type: face.errorTypeOf(error), error: error.errorMessage })
    },
  })
}

function assignStream(engine: Engine, face: EngineAdapter, stream: StreamSource | undefined, props: PlayerProps): void {
  const { autoplay, isolated, adsEnabled } = props
  if (stream && !stream.isRenewed) {
    engine.endViewing?.()
    engine.endViewing = undefined
  }
  const title = titleOf(stream)
  const source = stream && face.sourceOf(stream, title, props)
  const language = profileStore.getState().currentProfile.audio
  engine.core.load(source, { autoplay, language, ...face.streamingOptions(stream, props) })
  if (isolated || !stream || !source) return

  drmProbe('engine:startPlayer', () => {
    const { keySystem, licenseUrl, certificateUrl, headers } = source.contentProtection ?? {}
    return {
      engine: face.name,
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
  writeReportData(face.name, stream, source, title)
  showNowPlaying(title?.metadata)
  // A trailer, which has no ads, is no viewing of its film.
  if (title && adsEnabled)
    engine.endViewing ??= reportWatchTime(engine.handle, stream, title.content, WATCHED_MIN_SECONDS)
}
