// Exchanges messages with the other tabs of this build.
import { pageGlobal, withPlatformPrefix } from '../page'

/**
 * Calls `onMessage` for each message of another tab, and returns the function that sends one. Safari before 15.4 has no
 * such channels, so nothing is sent there.
 */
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
