// What must be loaded before a player that opens can start.
import { Navigation } from '../../app/routes/navigation'
import type { Route } from '../../app/routes/routeTree'

type FetchTask = () => Promise<unknown>

const fetchTasks = new WeakMap<Route, FetchTask>()

function currentFetchTask(): FetchTask | undefined {
  const player = Navigation.getCurrentRoute()
  return player && fetchTasks.get(player)
}

export const playerCallbacks = {
  /** What must be loaded before the player whose page has just opened can start. */
  setFetchTask(task: FetchTask): void {
    const player = Navigation.getCurrentRoute()
    if (player) fetchTasks.set(player, task)
  },
  hasFetchTask: (): boolean => currentFetchTask() !== undefined,
  async executeFetchTask(): Promise<void> {
    const player = Navigation.getCurrentRoute()
    try {
      await currentFetchTask()?.()
    } finally {
      // A player that was covered meanwhile begins anew.
      if (player && Navigation.getCurrentRoute() === player) fetchTasks.delete(player)
    }
  },
}
