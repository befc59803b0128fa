// Crash reports go out only with a key of the reporting service, and there is no setting for one yet.
export function startBugsnag(): void {}

/** Takes every fault that was caught before it could take more than its own place. */
export function notifyCrashReporting(_error: unknown, _context?: Record<string, unknown>): void {}
