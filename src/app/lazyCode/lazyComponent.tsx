// Screens and layouts whose code is fetched when they are first drawn.
import { type ComponentType, type ReactNode, Suspense, startTransition, use, useCallback, useReducer } from 'react'
import { createListeners } from '../../host/listeners'
import { backoffDelay } from '../clocks/jitter'
import { useFocusEffect } from '../routes/page'
import { notifyCodeLoaded, onRetryTrigger } from '../routes/retryTriggers'
import { CodeLoadError } from './codeLoadError'

/** Together they outlast a hiccup of the service. */
const TRIES = 4
const FIRST_PAUSE_MS = 1000

const pause = (failures: number) =>
  new Promise(resolve => setTimeout(resolve, backoffDelay(failures, { first: FIRST_PAUSE_MS })))

const arrivals = createListeners()

async function fetchCode<Code>(load: () => Promise<Code>): Promise<Code> {
  for (let tried = 1; ; tried++) {
    try {
      return await load()
    } catch (error) {
      if (tried === TRIES) throw new CodeLoadError(String(error), { cause: error })
      await pause(tried - 1)
    }
  }
}

/**
 * A module that components `read` while they draw: they wait for it, and fail with a `CodeLoadError` if it doesn't
 * come. Once it is there they draw in the very frame that opens them, where React's own `lazy` would draw nothing first.
 */
export function lazyModule<Code>(load: () => Promise<Code>) {
  let loading: Promise<Code> | undefined
  let isAwaited = false

  function start(): Promise<Code> {
    if (loading) return loading
    const started = fetchCode(load)
    // React reads `status` and `value`, and then doesn't wait.
    started.then(value => {
      Object.assign(started, { status: 'fulfilled', value })
      arrivals.emit()
    }, forget)
    loading = started
    return started
  }

  // Not at once if a page waits: it has yet to hear of the failure, and comes back once the code is there.
  function forget(): void {
    if (!isAwaited) {
      loading = undefined
      return
    }
    const stop = onRetryTrigger(() => {
      stop()
      loading = undefined
      isAwaited = false
    })
    void askOn(loading)
  }

  async function askOn(failed: unknown): Promise<void> {
    for (let failures = TRIES; loading === failed; failures++) {
      await pause(failures)
      if (loading === failed) await load().then(notifyCodeLoaded, () => {})
    }
  }

  function read(): Code {
    const started = start()
    isAwaited = true
    return use(started)
  }

  return { preload: (): void => void start(), read }
}

type PropsOf<Component> = Component extends ComponentType<infer Props> ? Props : never

/** The component that a module exports under `name`. */
export function lazyComponent<Code, Name extends keyof Code>(load: () => Promise<Code>, name: Name) {
  const { preload, read } = lazyModule(load)
  // biome-ignore lint/correctness/noComponentHookFactories: made once, when the registries are filled
  function Lazy(props: PropsOf<Code[Name]> & object) {
    const Component = read()[name] as ComponentType<object>
    return <Component {...props} />
  }
  return Object.assign(Lazy, { preload })
}

type AwaitedProps = { fallback: ReactNode; children: ReactNode }

/**
 * Shows `fallback` until the code of its children is there. In the page in front they are drawn next, though keys still
 * come first. React by itself draws them last, together with all that covered pages still wait for.
 */
export function LazyBoundary({ fallback, children }: AwaitedProps) {
  const [, draw] = useReducer((times: number) => times + 1, 0)
  const waiting = (
    <>
      {fallback}
      <Arrival onCode={draw} />
    </>
  )
  return <Suspense fallback={waiting}>{children}</Suspense>
}

function Arrival({ onCode }: { onCode: () => void }) {
  useFocusEffect(useCallback(() => arrivals.add(() => startTransition(onCode)), [onCode]))
  return null
}
