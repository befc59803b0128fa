// A fault while drawing stays where it happened.
import { Component, type ErrorInfo, type ReactNode } from 'react'
import { CodeLoadError } from '../app/lazyCode/codeLoadError'
import { Navigation } from '../app/routes/navigation'
import { notifyCrashReporting } from '../diagnostics/service/crashReporting'

type Props = {
  /**
   * What is guarded, as the report names it. A page does without an "overlay" whose code can't be fetched; the next page
   * asks for it again.
   */
  place: 'element' | 'overlay' | 'page' | 'root'
  /** Drawn in place of what failed; without it, that takes no room. */
  fallback?: (error: unknown) => ReactNode
  onError?: (error: unknown) => void
  /** What failed is tried again when this changes. */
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
  lacksCode = false

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo): void {
    const { place, onError } = this.props
    const isForWantOfCode = error instanceof CodeLoadError
    // Code that is gone for good would be reported with each page.
    if (!isForWantOfCode || !this.lacksCode) notifyCrashReporting(error, { place, componentStack })
    this.lacksCode ||= isForWantOfCode
    onError?.(error)
    if (place !== 'overlay' || !isForWantOfCode) return
    this.stopWaiting()
    this.stopWaiting = Navigation.subscribe(() => {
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
