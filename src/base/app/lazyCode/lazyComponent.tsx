// Components whose code is loaded separately: when they first render, or earlier with `preload`.
import { type ComponentType, type ReactNode, Suspense, startTransition, use, useCallback, useReducer } from 'react'
import { createListeners } from '../../host/listeners'
import { backoffDelay } from '../clocks/jitter'
import { useFocusEffect } from '../routes/page'
import { notifyCodeLoaded, onRetryTrigger } from '../routes/retryTriggers'
import { CodeLoadError } from './codeLoadError'

/** After so many failed attempts, `fetchCode` throws a `CodeLoadError`. */
const MAX_ATTEMPTS = 4
const FIRST_DELAY_MS = 1000

const waitBeforeRetry = (failures: number) =>
  new Promise(resolve => setTimeout(resolve, backoffDelay(failures, { first: FIRST_DELAY_MS })))

const loadListeners = createListeners()

async function fetchCode<Code>(load: () => Promise<Code>): Promise<Code> {
  for (let attempt = 1; ; attempt++) {
    try {
      return await load()
    } catch (error) {
      if (attempt === MAX_ATTEMPTS) throw new CodeLoadError(String(error), { cause: error })
      await waitBeforeRetry(attempt - 1)
    }
  }
}

/** Replaces React's `lazy`, which suspends at its first render even if the module is loaded. */
export function lazyModule<Code>(load: () => Promise<Code>) {
  let loading: Promise<Code> | undefined
  let isAwaited = false

  function start(): Promise<Code> {
    if (loading) return loading
    const started = fetchCode(load)
    // With these two properties, React's `use` returns the value without suspending.
    started.then(value => {
      Object.assign(started, { status: 'fulfilled', value })
      loadListeners.emit()
    }, onFailure)
    loading = started
    return started
  }

  // For a component that has read the module, the failed promise stays until a retry trigger, so that React can throw
  // its error.
  function onFailure(): void {
    if (!isAwaited) {
      loading = undefined
      return
    }
    const stop = onRetryTrigger(() => {
      stop()
      loading = undefined
      isAwaited = false
    })
    void retryInBackground(loading)
  }

  async function retryInBackground(failed: unknown): Promise<void> {
    for (let failures = MAX_ATTEMPTS; loading === failed; failures++) {
      await waitBeforeRetry(failures)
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

/** A component that renders the export `name` of a module, which it loads if it wasn't preloaded. */
export function lazyComponent<Code, Name extends keyof Code>(load: () => Promise<Code>, name: Name) {
  const { preload, read } = lazyModule(load)
  // biome-ignore lint/correctness/noComponentHookFactories: called only while modules load, not during rendering
  function Lazy(props: PropsOf<Code[Name]> & object) {
    const Component = read()[name] as ComponentType<object>
    return <Component {...props} />
  }
  return Object.assign(Lazy, { preload })
}

type BoundaryProps = { fallback: ReactNode; children: ReactNode }

/**
 * In the page in front, the loaded children are rendered in a transition, because React's own retry has a lower
 * priority.
 */
export function LazyBoundary({ fallback, children }: BoundaryProps) {
  const [, rerender] = useReducer((renders: number) => renders + 1, 0)
  const fallbackUntilLoaded = (
    <>
      {fallback}
      <CodeLoadListener onLoad={rerender} />
    </>
  )
  return <Suspense fallback={fallbackUntilLoaded}>{children}</Suspense>
}

function CodeLoadListener({ onLoad }: { onLoad: () => void }) {
  useFocusEffect(useCallback(() => loadListeners.add(() => startTransition(onLoad)), [onLoad]))
  return null
}
