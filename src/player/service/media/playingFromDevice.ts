// Whether something plays from the device, and needs no network.
import { createStore } from '../../../app/stores/createStore'
import { isOnDevice } from '../engine/streamSource'

const store = createStore<{ cores: readonly object[] }>(() => ({ cores: [] }))

/** `source`: what the core plays from now on. */
export function noteSource(core: object, source: { url: string } | undefined): void {
  const isCopy = source !== undefined && isOnDevice(source)
  const others = store.getState().cores.filter(one => one !== core)
  store.setState({ cores: isCopy ? [...others, core] : others })
}

export const usePlaysFromDevice = (): boolean => store(({ cores }) => cores.length > 0)
