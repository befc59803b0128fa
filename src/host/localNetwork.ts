// Datagrams between the devices of a home. A web page can't send any. Where its configuration says so, the tabs of this
// browser stand in for the devices; everywhere else there is no network to ask in.
import { pageGlobal } from './page'
import { testSwitch } from './testSwitch'

type LanSocket = {
  /** To one device, or to all when the address ends in 255. What can't be delivered is lost. */
  send: (text: string, address: string) => void
  close: () => void
}

export type LocalNetwork = {
  /** IPv4 address of this device. */
  address: string
  gateway: string
  /** Several sockets may share a port, and each gets every message. */
  open: (port: number, onMessage: (text: string, sender: string) => void) => LanSocket
}

const GATEWAY = '192.168.1.1'

const given = testSwitch<{ address?: string }>('localNetwork', {})

type Datagram = { text: string; from: string; to: string; port: number }

let tabs: LocalNetwork | undefined

/** Nothing where this device can't take part in one. */
export function localNetwork(): LocalNetwork | undefined {
  if (pageGlobal('localNetwork') !== 'tabs' || typeof BroadcastChannel === 'undefined') return undefined
  tabs ??= networkOfTabs(given.address ?? `192.168.1.${2 + Math.floor(Math.random() * 253)}`)
  return tabs
}

const networkOfTabs = (address: string): LocalNetwork => ({
  address,
  gateway: GATEWAY,
  open(port, onMessage) {
    const channel = new BroadcastChannel('velqora-local-network')
    channel.onmessage = ({ data }: MessageEvent<Datagram>) => {
      if (data.port === port && (data.to === address || data.to.endsWith('.255'))) onMessage(data.text, data.from)
    }
    return {
      send: (text, to) => channel.postMessage({ text, from: address, to, port } satisfies Datagram),
      close: () => channel.close(),
    }
  },
})
