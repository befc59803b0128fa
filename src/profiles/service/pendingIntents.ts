// Sends the profile changes that were queued while offline. Nothing queues any yet.
export async function drainPendingProfileIntents(): Promise<void> {}
