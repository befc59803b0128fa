import { Component, type ErrorInfo, type ReactNode } from 'react'
import { CodeLoadError } from '../../base/app/lazyCode/codeLoadError'
import { onRetryTrigger } from '../../base/app/routes/retryTriggers'
import { notifyCrashReporting } from '../../services/diagnostics/crashReporting'

type Props = {
  /**
   * Named in crash reports. An `element` whose code can't be loaded leaves the error to the next outer boundary, and
   * the `root` isn't retried.
   */
  level: 'element' | 'overlay' | 'page' | 'root'
  /** Rendered in place of the failed children. By default, nothing is. */
  fallback?: (error: unknown) => ReactNode
  onError?: (error: unknown) => void
  /** When this value changes after a failure, the children are rendered again. */
  resetKey?: unknown
  children: ReactNode
}

type State = { failure?: { error: unknown }; resetKey?: unknown }

// If the code of an element can't be loaded, the next outer boundary gets the error.
const isPageFailure = (level: Props['level'], error: unknown) => level === 'element' && error instanceof CodeLoadError

export class ErrorBoundary extends Component<Props, State> {
  override state: State = { resetKey: this.props.resetKey }

  static getDerivedStateFromError = (error: unknown): State => ({ failure: { error } })

  static getDerivedStateFromProps = ({ resetKey }: Props, state: State): State | null =>
    Object.is(resetKey, state.resetKey) ? null : { failure: undefined, resetKey }

  stopWaiting = () => {}
  reported = ''

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    const { level, onError } = this.props
    // If a retry fails with the same error, that isn't reported again.
    if (String(error) !== this.reported) notifyCrashReporting(error, { place: level, componentStack })
    this.reported = String(error)
    onError?.(error)
    this.stopWaiting()
    if (level === 'root') return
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
