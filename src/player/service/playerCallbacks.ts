// What is handed to a player that isn't there yet.
let onMountPlayer: (() => void) | undefined
let fetchTask: (() => Promise<unknown>) | undefined

export const playerCallbacks = {
  /** The audio service falls silent when a player with sound opens. */
  get onMountPlayer() {
    return onMountPlayer
  },
  setOnMountPlayer(callback: (() => void) | undefined): void {
    onMountPlayer = callback
  },
  /** What must be loaded before the player that opens next can start. */
  setFetchTask(task: () => Promise<unknown>): void {
    fetchTask = task
  },
  hasFetchTask: (): boolean => fetchTask !== undefined,
  async executeFetchTask(): Promise<void> {
    const task = fetchTask
    try {
      await task?.()
    } finally {
      if (fetchTask === task) fetchTask = undefined
    }
  },
}
