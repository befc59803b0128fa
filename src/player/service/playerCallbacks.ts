// What a player runs when it opens: a callback for its sound, and what must be loaded before it can start.
import { Navigation } from '../../app/routes/navigation'
import type { Route } from '../../app/routes/routeTree'

type FetchTask = () => Promise<unknown>

let onMountPlayer: (() => void) | undefined
const fetchTasks = new WeakMap<Route, FetchTask>()

function currentFetchTask(): FetchTask | undefined {
  const player = Navigation.getCurrentRoute()
  return player && fetchTasks.get(player)
}

export const playerCallbacks = {
  /** The audio service falls silent when a player with sound opens. */
  get onMountPlayer() {
    return onMountPlayer
  },
  setOnMountPlayer(callback: (() => void) | undefined): void {
    onMountPlayer = callback
  },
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
