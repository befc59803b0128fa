// Shared state: one store a concern, created when its module is loaded and kept for the life of the page.
// The store is its own selector hook: `store(select)` in a component, `store.getState()` everywhere else.
import { create } from 'zustand'

/** An updater computes the fields from the state that holds when the write happens. */
export type SetState<State> = (fields: Partial<State> | ((state: State) => Partial<State> | undefined)) => void

export type Store<State> = {
  (): State
  <Part>(select: (state: State) => Part): Part
  getState(): State
  setState: SetState<State>
  subscribe(listener: (state: State, previous: State) => void): () => void
}

export function createStore<State extends object>(
  initialise: (write: SetState<State>, read: () => State) => State,
): Store<State> {
  const store = create<State>()((merge, read) => initialise(writer(merge, read), read))
  return Object.assign(store, { setState: writer(store.setState, store.getState) })
}

// Merges a copy, so that each write calls every subscriber, also one that changes nothing.
const writer =
  <State extends object>(merge: (fields: Partial<State>) => void, read: () => State): SetState<State> =>
  fields => {
    const changed = typeof fields === 'function' ? fields(read()) : fields
    if (changed) merge({ ...changed })
  }
