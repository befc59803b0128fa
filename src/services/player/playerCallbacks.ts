// Holds the task that a player has to complete before it starts, such as finding the episode to resume.
import { Navigation } from '../../base/app/routes/navigation'
import type { Route } from '../../base/app/routes/routeTree'

type FetchTask = () => Promise<unknown>

const fetchTasks = new WeakMap<Route, FetchTask>()

function currentFetchTask(): FetchTask | undefined {
  const playerRoute = Navigation.getCurrentRoute()
  return playerRoute && fetchTasks.get(playerRoute)
}

export const playerCallbacks = {
  /** Sets the task of the player whose page has just opened. */
  setFetchTask(task: FetchTask): void {
    const playerRoute = Navigation.getCurrentRoute()
    if (playerRoute) fetchTasks.set(playerRoute, task)
  },
  hasFetchTask: (): boolean => currentFetchTask() !== undefined,
  async executeFetchTask(): Promise<void> {
    const playerRoute = Navigation.getCurrentRoute()
    try {
      await currentFetchTask()?.()
    } finally {
      // If another page has covered the player meanwhile, the task is kept for the player's next start.
      if (playerRoute && Navigation.getCurrentRoute() === playerRoute) fetchTasks.delete(playerRoute)
    }
  },
}
