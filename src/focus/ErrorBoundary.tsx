// Catches errors while rendering, so that only the failed part of the screen is missing.
import { Component, type ErrorInfo, type ReactNode } from 'react'
import { CodeLoadError } from '../app/lazyCode/codeLoadError'
import { onRetryTrigger } from '../app/routes/retryTriggers'
import { notifyCrashReporting } from '../diagnostics/service/crashReporting'

type Props = {
  /**
   * What the boundary protects, as the crash report names it. An `overlay` whose code can't be loaded is left out
   * without an error on the page.
   */
  level: 'element' | 'overlay' | 'page' | 'root'
  /** Rendered in place of the failed children; without it, nothing is. */
  fallback?: (error: unknown) => ReactNode
  onError?: (error: unknown) => void
  /** After a failure, the children are also rendered again when this value changes. */
  resetKey?: unknown
  children: ReactNode
}

type State = { failure?: { error: unknown }; resetKey?: unknown }

// If the code of an element can't be loaded, the whole page shows the error. Without the element it might look empty
// for no reason.
const isPageFailure = (place: Props['level'], error: unknown) => place === 'element' && error instanceof CodeLoadError

export class ErrorBoundary extends Component<Props, State> {
  override state: State = { resetKey: this.props.resetKey }

  static getDerivedStateFromError = (error: unknown): State => ({ failure: { error } })

  static getDerivedStateFromProps = ({ resetKey }: Props, state: State): State | null =>
    Object.is(resetKey, state.resetKey) ? null : { failure: undefined, resetKey }

  stopWaiting = () => {}
  reported = ''

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    const { level: place, onError } = this.props
    // An error that remains is reported only once, not again with each retry.
    if (String(error) !== this.reported) notifyCrashReporting(error, { place, componentStack })
    this.reported = String(error)
    onError?.(error)
    this.stopWaiting()
    // The root isn't retried, because its state may be broken. Its fallback has a button that reloads the page.
    if (place === 'root') return
    this.stopWaiting = onRetryTrigger(() => {
      this.stopWaiting()
      this.setState({ failure: undefined })
    })
  }

  override componentWillUnmount(): void {
    this.stopWaiting()
  }

  override render(): ReactNode {
    const { level, fallback, children } = this.props
    const { failure } = this.state
    if (!failure) return children
    if (isPageFailure(level, failure.error)) throw failure.error
    return fallback?.(failure.error) ?? null
  }
}
