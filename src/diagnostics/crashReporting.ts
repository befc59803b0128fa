// Crash reports go out only with a key of the reporting service, and there is no setting for one yet.
export function startBugsnag(): void {}
