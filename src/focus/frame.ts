// Work that must not delay the frame that shows a new focus.

const waiting: (() => void)[] = []
let scheduled: { frame: number; timer: number } | undefined
let running = false

/** Runs the task once the next frame is drawn, in the order of the calls; by a timer where no frame is drawn. */
export function afterFrame(task: () => void): void {
  waiting.push(task)
  // What a task leaves for later runs right behind it: another frame would be drawn for nothing.
  if (scheduled || running) return
  scheduled = {
    // The frame's own callback comes before drawing: a message reaches us after it.
    frame: requestAnimationFrame(() => afterDrawing().postMessage(scheduled?.frame)),
    timer: window.setTimeout(flushFrameTasks, 100),
  }
}

/** Runs the task at once, unless something waits for a frame: then it takes its turn behind that. */
export function runInOrder(task: () => void): void {
  if (waiting.length > 0) waiting.push(task)
  else task()
}

/** Runs now what waits for the frame: a key press finds everything told that came before it. */
export function flushFrameTasks(): void {
  if (scheduled) {
    cancelAnimationFrame(scheduled.frame)
    clearTimeout(scheduled.timer)
    scheduled = undefined
  }
  const isOutermost = !running
  running = true
  for (let task = waiting.shift(); task; task = waiting.shift()) {
    try {
      task()
    } catch (error) {
      // A screen's own mistake mustn't take the remote control from the viewer.
      reportError(error)
    }
  }
  if (isOutermost) running = false
}

let port: MessagePort | undefined

function afterDrawing(): MessagePort {
  if (!port) {
    const channel = new MessageChannel()
    // A key may have run everything meanwhile: what waits now then waits for another frame.
    channel.port1.onmessage = ({ data }) => {
      if (data === scheduled?.frame) flushFrameTasks()
    }
    port = channel.port2
  }
  return port
}
