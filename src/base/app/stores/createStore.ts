// Creates stores, which are read by `store(select)` in a component and by `store.getState()` elsewhere.
import { create } from 'zustand'

/** An updater function receives the latest state. */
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
  const store = create<State>()((merge, read) => initialise(createWriter(merge, read), read))
  return Object.assign(store, { setState: createWriter(store.setState, store.getState) })
}

// Merges a copy of the fields, so that a write calls the subscribers even if nothing changes.
const createWriter =
  <State extends object>(merge: (fields: Partial<State>) => void, read: () => State): SetState<State> =>
  fields => {
    const changedFields = typeof fields === 'function' ? fields(read()) : fields
    if (changedFields) merge({ ...changedFields })
  }
