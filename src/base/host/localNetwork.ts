// Datagrams between the devices of a home network. A web page can't send any, so the tabs of a browser can act as
// devices.
import { pageGlobal } from './page'
import { testSwitch } from './testSwitch'

type LanSocket = {
  /** Sends the text to one device, or to all if the address ends in ".255". */
  send: (text: string, address: string) => void
  close: () => void
}

export type LocalNetwork = {
  /** IPv4 address of this device. */
  address: string
  gateway: string
  /** Several sockets may share a port. */
  open: (port: number, onMessage: (text: string, sender: string) => void) => LanSocket
}

const GATEWAY = '192.168.1.1'

const overrides = testSwitch<{ address?: string }>('localNetwork', {})

type Datagram = { text: string; from: string; to: string; port: number }

let tabNetwork: LocalNetwork | undefined

/** Undefined where the application has no access to a local network. */
export function localNetwork(): LocalNetwork | undefined {
  if (pageGlobal('localNetwork') !== 'tabs' || typeof BroadcastChannel === 'undefined') return undefined
  tabNetwork ??= createTabNetwork(overrides.address ?? `192.168.1.${2 + Math.floor(Math.random() * 253)}`)
  return tabNetwork
}

const createTabNetwork = (address: string): LocalNetwork => ({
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
