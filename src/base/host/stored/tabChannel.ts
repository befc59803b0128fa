// Exchanges messages with the other tabs of this platform.
import { pageGlobal, withPlatformPrefix } from '../page'

/** Does nothing in Safari before 15.4, which has no `BroadcastChannel`. */
export function openTabChannel<Message = void>(
  name: string,
  onMessage: (message: Message) => void,
): (message: Message) => void {
  if (!pageGlobal('BroadcastChannel')) return () => {}
  try {
    const channel = new BroadcastChannel(withPlatformPrefix(name))
    channel.onmessage = ({ data }) => onMessage(data)
    return message => channel.postMessage(message)
  } catch {
    return () => {}
  }
}
