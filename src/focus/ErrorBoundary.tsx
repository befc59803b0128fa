// A fault while drawing stays where it happened.
import { Component, type ErrorInfo, type ReactNode } from 'react'
import { CodeLoadError } from '../app/lazyCode/codeLoadError'
import { onRetryTrigger } from '../app/routes/retryTriggers'
import { notifyCrashReporting } from '../diagnostics/service/crashReporting'

type Props = {
  /** What is guarded, as the report names it. A page does without an "overlay" whose code can't be fetched. */
  place: 'element' | 'overlay' | 'page' | 'root'
  /** Drawn in place of what failed; without it, that takes no room. */
  fallback?: (error: unknown) => ReactNode
  onError?: (error: unknown) => void
  /** What failed is also tried again when this changes. */
  resetKey?: unknown
  children: ReactNode
}

type State = { failure?: { error: unknown }; resetKey?: unknown }

// A page without the code of one of its layouts says so, as it would otherwise look empty for no reason.
const isForThePage = (place: Props['place'], error: unknown) => place === 'element' && error instanceof CodeLoadError

export class ErrorBoundary extends Component<Props, State> {
  override state: State = { resetKey: this.props.resetKey }

  static getDerivedStateFromError = (error: unknown): State => ({ failure: { error } })

  static getDerivedStateFromProps = ({ resetKey }: Props, state: State): State | null =>
    Object.is(resetKey, state.resetKey) ? null : { failure: undefined, resetKey }

  stopWaiting = () => {}
  reported = ''

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    const { place, onError } = this.props
    // What is gone for good would be reported with each page.
    if (String(error) !== this.reported) notifyCrashReporting(error, { place, componentStack })
    this.reported = String(error)
    onError?.(error)
    this.stopWaiting()
    // Nobody knows what a broken root has left behind: it has a button that loads the page anew.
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
    const { place, fallback, children } = this.props
    const { failure } = this.state
    if (!failure) return children
    if (isForThePage(place, failure.error)) throw failure.error
    return fallback?.(failure.error) ?? null
  }
}
