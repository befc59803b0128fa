// Postpones work, so that it doesn't delay the next frame.

const waiting: (() => void)[] = []
let pendingFlush: { frame: number; timer: number } | undefined
let running = false

/** Runs the task after the next frame is rendered. `flushFrameTasks` or a timer may run it earlier. */
export function afterFrame(task: () => void): void {
  waiting.push(task)
  // While tasks are being executed, a new one follows them without waiting for another frame.
  if (pendingFlush || running) return
  pendingFlush = {
    // `requestAnimationFrame` calls back before the frame is rendered, a message arrives after it.
    frame: requestAnimationFrame(() => afterFrameChannel().postMessage(pendingFlush?.frame)),
    timer: window.setTimeout(flushFrameTasks, 100),
  }
}

/** Runs the task immediately, unless tasks already wait for a frame: then it is queued behind them. */
export function runAfterPendingTasks(task: () => void): void {
  if (waiting.length > 0) waiting.push(task)
  else task()
}

/** Runs the waiting tasks immediately. */
export function flushFrameTasks(): void {
  if (pendingFlush) {
    cancelAnimationFrame(pendingFlush.frame)
    clearTimeout(pendingFlush.timer)
    pendingFlush = undefined
  }
  const isOutermost = !running
  running = true
  for (let task = waiting.shift(); task; task = waiting.shift()) {
    try {
      task()
    } catch (error) {
      // An error in a page's callback mustn't stop the remote control from working.
      reportError(error)
    }
  }
  if (isOutermost) running = false
}

let afterFramePort: MessagePort | undefined

function afterFrameChannel(): MessagePort {
  if (!afterFramePort) {
    const channel = new MessageChannel()
    // A key press may have run the waiting tasks before this message arrives. Tasks that were added since wait for
    // their own frame.
    channel.port1.onmessage = ({ data }) => {
      if (data === pendingFlush?.frame) flushFrameTasks()
    }
    afterFramePort = channel.port2
  }
  return afterFramePort
}
